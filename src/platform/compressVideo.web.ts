import { MEGABYTE } from './types';
import { wantedCode } from './wantedCode';

/** Smaller files aren't compressed, because that takes longer than uploading them. */
const SMALL = 5 * MEGABYTE;

/**
 * Returns the address of a compressed copy, or of the video itself if compressing doesn't help. Rejects if the
 * file is broken.
 */
export async function compressVideo(uri: string, onProgress?: (done: number) => void): Promise<string> {
  const original = await (await fetch(uri)).blob();
  if (original.size < SMALL) return uri;
  const copy = await encoded(original, onProgress);
  return copy && copy.size < original.size ? URL.createObjectURL(copy) : uri;
}

/** Returns nothing if this browser can't encode the picture or the sound. */
async function encoded(original: Blob, onProgress?: (done: number) => void): Promise<Blob | undefined> {
  const { ALL_FORMATS, BlobSource, BufferTarget, Conversion, Input, Mp4OutputFormat, Output } =
    await wantedCode(import('mediabunny'));
  const target = new BufferTarget();
  const conversion = await Conversion.init({
    input: new Input({ source: new BlobSource(original), formats: ALL_FORMATS }),
    output: new Output({ format: new Mp4OutputFormat(), target }),
    video: { bitrate: 2_000_000 },
  });
  if (!conversion.isValid || conversion.discardedTracks.length > 0) return undefined;
  conversion.onProgress = onProgress;
  await conversion.execute();
  return target.buffer ? new Blob([target.buffer], { type: 'video/mp4' }) : undefined;
}
