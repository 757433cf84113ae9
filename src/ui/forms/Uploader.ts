import { appendFile } from '../../platform/filePart';
import { settings } from '../../settings';
import { ask } from '../../shell/ask';
import { member } from '../../shell/member';

/** The web address of the uploaded file, or the reason for the failure. */
export type UploadResult = { url: string; error?: undefined } | { url?: undefined; error: string };
export type UploadListResult = { urls: string[]; error?: undefined } | { urls?: undefined; error: string };

/** Called with the uploaded part, from 0 to 1. */
export type OnProgress = (sent: number) => void;

const FAILED = '上传失败，请检查网络后重试';

/**
 * Uploads local files. Failures are returned instead of thrown, and no banner is shown, because the caller
 * knows what they mean for the member.
 */
export const Uploader = {
  uploadImage: (uri: string, onProgress?: OnProgress) => upload(uri, 'image/jpeg', onProgress),
  uploadVideo: (uri: string, onProgress?: OnProgress) => upload(uri, 'video/mp4', onProgress),
  uploadPDF: (uri: string, onProgress?: OnProgress) => upload(uri, 'application/pdf', onProgress),

  /** Uploads one picture after the other. Returns their web addresses in order, or the first failure. */
  async uploadImages(images: readonly string[], onProgress?: OnProgress): Promise<UploadListResult> {
    const urls: string[] = [];
    for (const [index, image] of images.entries()) {
      const { url, error } = await Uploader.uploadImage(image, (sent) =>
        onProgress?.((index + sent) / images.length),
      );
      if (error !== undefined) return { error };
      urls.push(url);
    }
    return { urls };
  },
};

/** The uploaded files by local address. The service recognises a repeated form by its same content. */
const stored = new Map<string, string>();

async function upload(uri: string, type: string, onProgress?: OnProgress): Promise<UploadResult> {
  if (!member.token) return { error: '请先登录' };
  const known = stored.get(uri);
  if (known) return { url: known };
  try {
    const form = new FormData();
    await appendFile(form, 'file', uri, type);
    const { body } = await ask<Record<string, string>>('POST', settings.uploadUrl, {
      data: form,
      onProgress,
    });
    const result = resultOf(body);
    if (result.url) stored.set(uri, result.url);
    return result;
  } catch {
    return { error: FAILED };
  }
}

/** Counts only an address as success, because some refusals contain neither `error` nor `url`. */
function resultOf({ url, error, info, message }: Record<string, string> = {}): UploadResult {
  return url && !error ? { url } : { error: error || info || message || FAILED };
}
