import { chooseFiles } from './chooseFiles';
import { showWaiting } from './dialogs';
import { type LocalFile, MEGABYTE, type PickedVideo, type PictureWish } from './types';

/** Resolves with an empty list if the member chooses none. */
export async function pickPictures({ from, quality, multiple }: PictureWish): Promise<LocalFile[]> {
  const files = await chooseFiles({ accept: 'image/*', multiple, camera: from === 'camera' });
  const pictures = Promise.all(
    files.map(async (file) => {
      const picture = quality === undefined ? file : await compressed(file, quality);
      return {
        // A `blob:` address doesn't contain the file's name. A part after "#" doesn't change where it leads, so
        // it can hold the name.
        uri: `${URL.createObjectURL(picture)}#${encodeURIComponent(file.name)}`,
        name: file.name,
        size: picture.size,
      };
    }),
  );
  return covered(pictures);
}

/**
 * Covers the screen while large files are being read, which can take seconds. Otherwise the form could be sent
 * without them.
 */
async function covered<Result>(reading: Promise<Result>): Promise<Result> {
  let uncover = () => {};
  const show = setTimeout(() => {
    uncover = showWaiting('正在读取文件…');
  }, 150);
  // For some videos, the browser never reports the first picture.
  const giveUp = setTimeout(() => uncover(), 10_000);
  return reading.finally(() => {
    clearTimeout(show);
    clearTimeout(giveUp);
    uncover();
  });
}

/**
 * Returns the picture as a JPEG of this quality. Returns the file itself if it is smaller, or if the browser
 * can't read it.
 */
async function compressed(file: File, quality: number): Promise<Blob> {
  // These can be animated or have no fixed size.
  if (/gif|svg/.test(file.type)) return file;
  try {
    const bitmap = await createImageBitmap(file);
    const canvas = new OffscreenCanvas(bitmap.width, bitmap.height);
    const context = canvas.getContext('2d')!;
    context.fillStyle = '#fff';
    context.fillRect(0, 0, bitmap.width, bitmap.height);
    context.drawImage(bitmap, 0, 0);
    const picture = await canvas.convertToBlob({ type: 'image/jpeg', quality });
    return picture.size < file.size ? picture : file;
  } catch {
    return file;
  }
}

/** Resolves with nothing if the member chooses none. */
export async function pickVideo(_durationLimit?: number): Promise<PickedVideo | undefined> {
  const [file] = await chooseFiles({ accept: 'video/*' });
  if (!file) return undefined;
  const url = URL.createObjectURL(file);
  return { url, fileSize: file.size / MEGABYTE, ...(await covered(firstPicture(url))) };
}

/** Returns the duration and the first picture of a video, or neither if the browser can't play it. */
function firstPicture(url: string): Promise<Pick<PickedVideo, 'image' | 'duration'>> {
  return new Promise((resolve) => {
    const video = document.createElement('video');
    video.muted = true;
    video.preload = 'auto';
    video.onerror = () => resolve({});
    video.onloadeddata = () => {
      const canvas = document.createElement('canvas');
      canvas.width = video.videoWidth;
      canvas.height = video.videoHeight;
      canvas.getContext('2d')?.drawImage(video, 0, 0);
      const duration = Number.isFinite(video.duration) ? video.duration : undefined;
      canvas.toBlob(
        (picture) => resolve({ duration, image: picture ? URL.createObjectURL(picture) : undefined }),
        'image/jpeg',
        0.8,
      );
    };
    video.src = url;
  });
}
