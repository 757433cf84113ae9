import { DropDownHolder } from '../../shell/DropDownHolder';
import { Uploader } from './Uploader';

/** A picked picture lies on this device, whatever its address contains. */
export const isLocal = (picture: string) => !/^https?:\/\//i.test(picture);

/** Uploads those pictures that lie on this device. Returns their new addresses, or nothing when one has failed. */
export async function uploadLocal(
  pictures: readonly string[],
  failure?: string,
): Promise<Map<string, string> | undefined> {
  const local = [...new Set(pictures)].filter((picture) => picture && isLocal(picture));
  const { urls, error } = await Uploader.uploadImages(local);
  if (urls) return new Map(local.map((picture, index) => [picture, urls[index] ?? '']));
  DropDownHolder.showError('', failure ?? error);
}
