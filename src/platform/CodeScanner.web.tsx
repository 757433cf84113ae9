import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react';
import type { CodeScannerProps } from './types';
import { wantedCode } from './wantedCode';

/** Milliseconds between two searches. Searching more often wouldn't find a code noticeably sooner. */
const PAUSE = 200;

/** Shows the camera's picture and reports QR codes in it. */
export function CodeScanner({ onCode, onFailure }: CodeScannerProps): ReactNode {
  const video = useRef<HTMLVideoElement>(null);
  const report = useEffectEvent(onCode);
  const fail = useEffectEvent(onFailure);

  useEffect(() => {
    let camera: MediaStream | undefined;
    let ended = false;
    let timer: ReturnType<typeof setTimeout>;
    const end = () => {
      ended = true;
      clearTimeout(timer);
      for (const track of camera?.getTracks() ?? []) track.stop();
    };

    async function look() {
      const view = video.current;
      const text = view?.videoWidth ? await read(view, view.videoWidth, view.videoHeight) : undefined;
      if (ended) return;
      if (text) report(text);
      timer = setTimeout(look, PAUSE);
    }
    async function start() {
      camera = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } });
      if (ended || !video.current) return end();
      video.current.srcObject = camera;
      await video.current.play();
      await look();
    }
    start().catch(() => {
      if (!ended) fail();
    });
    return end;
  }, []);

  return (
    <video
      ref={video}
      muted
      playsInline
      style={{ position: 'absolute', width: '100%', height: '100%', objectFit: 'cover' }}
    />
  );
}

/** Returns the text of the QR code in a picture, or nothing if there is none. */
export async function codeInPicture(uri: string): Promise<string | undefined> {
  const picture = await createImageBitmap(await (await fetch(uri)).blob());
  return read(picture, picture.width, picture.height);
}

async function read(picture: CanvasImageSource, width: number, height: number): Promise<string | undefined> {
  const { default: readCode } = await wantedCode(import('jsqr'));
  // Searches a smaller copy. Codes are large enough for that, and the time grows with the number of pixels.
  const scale = Math.min(1, 800 / Math.max(width, height));
  const [wide, high] = [Math.round(width * scale), Math.round(height * scale)];
  const canvas = new OffscreenCanvas(wide, high).getContext('2d');
  canvas?.drawImage(picture, 0, 0, wide, high);
  const points = canvas?.getImageData(0, 0, wide, high);
  return (points && readCode(points.data, wide, high)?.data) || undefined;
}
