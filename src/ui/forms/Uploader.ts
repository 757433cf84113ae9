import { appendFile } from '../../platform/filePart';
import { settings } from '../../settings';
import { ask } from '../../shell/ask';
import { member } from '../../shell/member';

/** The address of the stored file, or the reason why there is none. */
export type UploadResult = { url: string; error?: undefined } | { url?: undefined; error: string };
export type UploadListResult = { urls: string[]; error?: undefined } | { urls?: undefined; error: string };

/** Called with the part that has been sent, from 0 to 1. */
export type OnProgress = (sent: number) => void;

const FAILED = '上传失败，请检查网络后重试';

/**
 * Sends local files to the service. A failure is part of the answer, never a rejection, and no banner appears:
 * the caller says what it means for the member.
 */
export const Uploader = {
  uploadImage: (uri: string, onProgress?: OnProgress) => upload(uri, 'image/jpeg', onProgress),
  uploadVideo: (uri: string, onProgress?: OnProgress) => upload(uri, 'video/mp4', onProgress),
  uploadPDF: (uri: string, onProgress?: OnProgress) => upload(uri, 'application/pdf', onProgress),

  /** Sends one picture after the other. Returns their addresses in the same order and stops at the first failure. */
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

/** By their local address. A form that is sent again says the same as before, by which the service knows it. */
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

/** Only an address is a success: some refusals carry neither `error` nor `url`. */
function resultOf({ url, error, info, message }: Record<string, string> = {}): UploadResult {
  return url && !error ? { url } : { error: error || info || message || FAILED };
}
