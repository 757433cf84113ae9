import { chooseFiles } from './chooseFiles';
import { showWaiting } from './dialogs';
import { type LocalFile, MEGABYTE, type PickedVideo, type PictureWish } from './types';

/** Nothing when the member has chosen none. */
export async function pickPictures({ from, quality, multiple }: PictureWish): Promise<LocalFile[]> {
  const files = await chooseFiles({ accept: 'image/*', multiple, camera: from === 'camera' });
  const pictures = Promise.all(
    files.map(async (file) => {
      const picture = quality === undefined ? file : await compressed(file, quality);
      return {
        // The address itself doesn't tell how the file was called, and what stands behind "#" does no harm.
        uri: `${URL.createObjectURL(picture)}#${encodeURIComponent(file.name)}`,
        name: file.name,
        size: picture.size,
      };
    }),
  );
  return covered(pictures);
}

/** A large file takes seconds to read. The form that has asked for it can't be sent without it meanwhile. */
async function covered<Result>(reading: Promise<Result>): Promise<Result> {
  let uncover = () => {};
  const show = setTimeout(() => {
    uncover = showWaiting('正在读取文件…');
  }, 150);
  // Some videos never tell their first picture.
  const giveUp = setTimeout(() => uncover(), 10_000);
  return reading.finally(() => {
    clearTimeout(show);
    clearTimeout(giveUp);
    uncover();
  });
}

/** The picture as a JPEG of that quality, unless it is smaller as it is or the browser can't read it. */
async function compressed(file: File, quality: number): Promise<Blob> {
  // These may move or have no size of their own.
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

/** Nothing when the member has chosen none. */
export async function pickVideo(_durationLimit?: number): Promise<PickedVideo | undefined> {
  const [file] = await chooseFiles({ accept: 'video/*' });
  if (!file) return undefined;
  const url = URL.createObjectURL(file);
  return { url, fileSize: file.size / MEGABYTE, ...(await covered(firstPicture(url))) };
}

/** Length and first picture of a video; neither when the browser can't play it. */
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
