import { chooseFiles } from './chooseFiles';
import { reading } from './reading';
import { addressOf } from './smallerCopy';
import { type LocalFile, MEGABYTE, type PickedVideo, type PictureWish } from './types';

/** Resolves with an empty list if the member chooses none. */
export async function pickPictures({ from, quality, multiple }: PictureWish): Promise<LocalFile[]> {
  const files = await chooseFiles({ accept: 'image/*', multiple, camera: from === 'camera' });
  return files.map((file) => ({ uri: addressOf(file, quality), name: file.name, size: file.size }));
}

/** Resolves with nothing if the member chooses none. */
export async function pickVideo(_durationLimit?: number): Promise<PickedVideo | undefined> {
  const [file] = await chooseFiles({ accept: 'video/*' });
  if (!file) return undefined;
  const url = URL.createObjectURL(file);
  return { url, fileSize: file.size / MEGABYTE, ...(await reading.during(firstPicture(url))) };
}

/** For some videos, the browser never reports the first picture. */
const LONGEST_WAIT = 10_000;

/** Returns the duration and the first picture of a video, or neither if the browser can't play it. */
function firstPicture(url: string): Promise<Pick<PickedVideo, 'image' | 'duration'>> {
  return new Promise((resolve) => {
    const video = document.createElement('video');
    const durationOf = () => (Number.isFinite(video.duration) ? video.duration : undefined);
    setTimeout(() => resolve({ duration: durationOf() }), LONGEST_WAIT);
    video.muted = true;
    video.preload = 'auto';
    video.onerror = () => resolve({});
    video.onloadeddata = () => {
      const canvas = document.createElement('canvas');
      canvas.width = video.videoWidth;
      canvas.height = video.videoHeight;
      canvas.getContext('2d')?.drawImage(video, 0, 0);
      canvas.toBlob(
        (picture) =>
          resolve({ duration: durationOf(), image: picture ? URL.createObjectURL(picture) : undefined }),
        'image/jpeg',
        0.8,
      );
    };
    video.src = url;
  });
}
