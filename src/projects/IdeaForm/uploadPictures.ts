import { DropDownHolder } from '../../shell/DropDownHolder';
import { Uploader } from '../../ui/forms/Uploader';
import { type IdeaForm, isLocal } from './ideaForm';

/** Sends what lies on this device, logo first; answers each picture's new address, or nothing when one has failed. */
export async function uploadPictures({
  cover = '',
  pictures,
}: IdeaForm): Promise<Map<string, string> | undefined> {
  const local = [...new Set([cover, ...pictures])].filter((picture) => picture && isLocal(picture));
  const { urls, error } = await Uploader.uploadImages(local);
  if (urls) return new Map(local.map((picture, index) => [picture, urls[index] ?? '']));
  DropDownHolder.showError('', error);
}
