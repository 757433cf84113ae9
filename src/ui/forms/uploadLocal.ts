import { DropDownHolder } from '../../shell/DropDownHolder';
import { Uploader } from './Uploader';

/** Whether the picture is on this device, which is true for everything except web addresses. */
export const isLocal = (picture: string) => !/^https?:\/\//i.test(picture);

/** Uploads the local pictures. Returns their web addresses, or undefined if one has failed. */
export async function uploadLocal(
  pictures: readonly string[],
  failure?: string,
): Promise<Map<string, string> | undefined> {
  const local = [...new Set(pictures)].filter((picture) => picture && isLocal(picture));
  const { urls, error } = await Uploader.uploadImages(local);
  if (urls) return new Map(local.map((picture, index) => [picture, urls[index] ?? '']));
  DropDownHolder.showError('', failure ?? error);
}
