import {
  type ImagePickerAsset,
  type ImagePickerOptions,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
} from 'expo-image-picker';
import { getThumbnailAsync } from 'expo-video-thumbnails';
import { reading } from './reading';
import { type LocalFile, MEGABYTE, type PickedVideo, type PictureWish } from './types';

/**
 * Resolves with an empty list if the member chooses none. Rejects with a text for the member if the system
 * refuses access.
 */
export async function pickPictures({ from, multiple, ...wish }: PictureWish): Promise<LocalFile[]> {
  const options: ImagePickerOptions = { mediaTypes: ['images'], allowsMultipleSelection: multiple, ...wish };
  if (from === 'camera') {
    const { granted } = await requestCameraPermissionsAsync();
    if (!granted) throw new Error('没有使用相机的权限');
  }
  const result = await (from === 'camera'
    ? launchCameraAsync(options).catch(refuse('相机暂时打不开'))
    : launchImageLibraryAsync(options).catch(refuse('相册暂时打不开')));
  return (result.assets ?? []).map(fileOf);
}

/** Replaces the system's error, which is technical and in English, by a text for the member. */
const refuse = (text: string) => (reason: unknown) => {
  console.warn(text, reason);
  throw new Error(text);
};

const fileOf = ({ uri, fileName, fileSize }: ImagePickerAsset): LocalFile => ({
  uri,
  name: fileName ?? uri.slice(uri.lastIndexOf('/') + 1),
  size: fileSize ?? 0,
});

/** Resolves with nothing if the member chooses none. */
export async function pickVideo(durationLimit?: number): Promise<PickedVideo | undefined> {
  const result = await launchImageLibraryAsync({
    mediaTypes: ['videos'],
    videoMaxDuration: durationLimit,
  }).catch(refuse('相册暂时打不开'));
  const video = result.assets?.[0];
  if (!video) return undefined;
  const image = await reading.during(getThumbnailAsync(video.uri, { time: 0 })).catch(() => undefined);
  return {
    url: video.uri,
    image: image?.uri,
    duration: video.duration ? video.duration / 1000 : undefined,
    fileSize: (video.fileSize ?? 0) / MEGABYTE,
  };
}
