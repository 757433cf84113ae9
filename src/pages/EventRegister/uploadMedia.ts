import { KMNativeBridge } from '../../platform/KMNativeBridge';
import type { PickedVideo } from '../../platform/types';
import type { FormAnswer } from '../../store/records/form';
import { type OnProgress, Uploader } from '../../ui/forms/Uploader';
import type { MediaAnswers } from './answers';

export type MediaResult =
  { answers: FormAnswer[]; error?: undefined } | { answers?: undefined; error: string };

/**
 * Stores the files of a form and answers their addresses in the order video, file, pictures.
 * All three are sent at the same time, after a new video has been made smaller.
 */
export async function uploadMedia(
  { video, file, image }: MediaAnswers,
  onProgress?: OnProgress,
): Promise<MediaResult> {
  const clip = typeof video?.value === 'object' ? await compress(video.value) : video?.value;
  if (video && !clip) return { error: '压缩出错' };
  const plan = typeof file?.value === 'object' ? file.value.filePath : file?.value;
  const pictures = image?.value ?? [];
  const newPictures = pictures.filter(isLocal);

  const share = shareOut(onProgress, [isLocal(clip) ? 1 : 0, isLocal(plan) ? 1 : 0, newPictures.length]);
  const [storedVideo, storedFile, storedPictures] = await Promise.all([
    isLocal(clip) ? Uploader.uploadVideo(clip, share(0)) : kept(clip),
    isLocal(plan) ? Uploader.uploadPDF(plan, share(1)) : kept(plan),
    Uploader.uploadImages(newPictures, share(2)),
  ]);
  if (storedVideo.error) return { error: '视频上传出错' };
  if (storedFile.error) return { error: storedFile.error };
  if (storedPictures.error !== undefined) return { error: '图片上传出错' };

  const answers: FormAnswer[] = [];
  if (video) answers.push({ title: video.title, answer: storedVideo.url! });
  if (file) answers.push({ title: file.title, answer: storedFile.url! });
  if (image) {
    const urls = [...storedPictures.urls];
    const answer = pictures.map((picture) => (isLocal(picture) ? urls.shift()! : picture));
    answers.push({ title: image.title, answer });
  }
  return { answers };
}

/** Whatever isn't on a server yet; the browser's own addresses begin with "blob:". */
const isLocal = (address: string | undefined): address is string => !!address && !/^https?:/.test(address);

const kept = (url: string | undefined) => ({ url, error: undefined });

/** The path of a smaller copy; none when that has failed. */
const compress = ({ url, fileSize }: PickedVideo) =>
  new Promise<string | undefined>((resolve) =>
    KMNativeBridge.compressVideo(url, fileSize, (error, path) => resolve(error ? undefined : path)),
  );

/** Makes one progress out of several uploads, each with the weight of its files. */
function shareOut(onProgress: OnProgress | undefined, weights: number[]) {
  const total = weights.reduce((sum, weight) => sum + weight);
  const sent = weights.map(() => 0);
  return (part: number): OnProgress =>
    (progress) => {
      sent[part] = progress * weights[part]!;
      onProgress?.(sent.reduce((sum, done) => sum + done) / total);
    };
}
