import { KMNativeBridge } from '../../platform/KMNativeBridge';
import type { PickedVideo } from '../../platform/types';
import type { FormAnswer } from '../../store/records/form';
import { type OnProgress, Uploader } from '../../ui/forms/Uploader';
import type { MediaAnswer } from './answers';

export type MediaResult =
  { answers: FormAnswer[]; error?: undefined } | { answers?: undefined; error: string };

/** The files of one field: paths on this device, or web addresses of those already stored. */
interface Files {
  title: string;
  kind: MediaAnswer['kind'];
  addresses: string[];
}

/**
 * Uploads all files of a form at the same time and returns their web addresses. Videos are compressed first.
 */
export async function uploadMedia(media: MediaAnswer[], onProgress?: OnProgress): Promise<MediaResult> {
  const fields: Files[] = [];
  for (const { title, kind, value } of media) {
    const addresses =
      kind === 'image'
        ? value
        : [typeof value === 'string' ? value : kind === 'file' ? value.filePath : await compress(value)];
    if (addresses.includes(undefined)) return { error: '压缩出错' };
    fields.push({ title, kind, addresses: addresses as string[] });
  }

  const share = shareOut(
    onProgress,
    fields.map(({ addresses }) => addresses.filter(isLocal).length),
  );
  const stored = await Promise.all(fields.map((field, index) => store(field, share(index))));
  const error = stored.find((result) => result.error)?.error;
  return error ? { error } : { answers: stored.flatMap(({ answer }) => answer ?? []) };
}

async function store({ title, kind, addresses }: Files, onProgress: OnProgress) {
  const waiting = addresses.filter(isLocal);
  const [first] = waiting;
  const urls: string[] = [];
  if (first && kind !== 'image') {
    const { url, error } = await (kind === 'video' ? Uploader.uploadVideo : Uploader.uploadPDF)(
      first,
      onProgress,
    );
    if (error !== undefined) return { error: kind === 'video' ? '视频上传出错' : error };
    urls.push(url);
  } else if (first) {
    const sent = await Uploader.uploadImages(waiting, onProgress);
    if (sent.error !== undefined) return { error: '图片上传出错' };
    urls.push(...sent.urls);
  }
  const all = addresses.map((address) => (isLocal(address) ? urls.shift()! : address));
  return { answer: { title, answer: kind === 'image' ? all : all[0]! } };
}

/** Whether the file is still on this device. Such addresses begin with "blob:" in the browser. */
const isLocal = (address: string) => !/^https?:/.test(address);

/** Resolves with the path of a smaller copy, or with undefined if that fails. */
const compress = ({ url, fileSize }: PickedVideo) =>
  new Promise<string | undefined>((resolve) =>
    KMNativeBridge.compressVideo(url, fileSize, (error, path) => resolve(error ? undefined : path)),
  );

/** Combines the progress of several uploads, weighted by their number of files. */
function shareOut(onProgress: OnProgress | undefined, weights: number[]) {
  const total = weights.reduce((sum, weight) => sum + weight, 0);
  const sent = weights.map(() => 0);
  return (part: number): OnProgress =>
    (progress) => {
      sent[part] = progress * weights[part]!;
      onProgress?.(sent.reduce((sum, done) => sum + done) / total);
    };
}
