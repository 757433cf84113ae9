import { actionSheet, alert } from './dialogs';
import { handOver } from './handOver';
import { openSettings } from './links';
import { pickPictures, pickVideo } from './media';
import type { PickedVideo } from './types';

export interface ImagePickerConfig {
  title?: string;
  takePhotoButtonTitle?: string;
  chooseFromLibraryButtonTitle?: string;
  cancelButtonTitle?: string;
  /** From 0 to 1. */
  quality?: number;
  /** Lets the member crop the picture. */
  allowsEditing?: boolean;
}

export interface PickedImage {
  /** Local address of the picture. */
  uri?: string;
  /** Present when there is a picture. */
  data?: string;
  /** The reason why there is no picture, unless the member cancelled. */
  error?: string;
  didCancel?: boolean;
}

/**
 * Opens the system's picker for pictures and videos. If the system refuses access, it shows the way to the
 * settings.
 */
export const ImagePickerManager = handOver('ImagePickerManager', {
  /** Asks for camera or album and calls back with one picture. */
  showImagePicker(config: ImagePickerConfig, callback: (answer: PickedImage) => void) {
    const { title, quality, allowsEditing } = config;
    const options = [
      config.takePhotoButtonTitle ?? '相机',
      config.chooseFromLibraryButtonTitle ?? '相册',
      config.cancelButtonTitle ?? '取消',
    ];
    actionSheet({ title, options, cancelButtonIndex: 2 }, (index) => {
      if (index === 2) return callback({ didCancel: true });
      pickPictures({ from: index === 0 ? 'camera' : 'album', quality, allowsEditing }).then(
        ([picture]) => callback(picture ? { uri: picture.uri, data: picture.uri } : { didCancel: true }),
        (error: Error) => {
          explain(error.message);
          callback({ error: error.message });
        },
      );
    });
  },

  /** Calls back with one video from the album, or without an address if none was chosen. */
  launchImageLibrary(
    { durationLimit }: { mediaType: 'video'; durationLimit?: number },
    callback: (video: Partial<PickedVideo> & { error?: string }) => void,
  ) {
    pickVideo(durationLimit).then(
      (video) => callback(video ?? {}),
      (error: Error) => {
        explain(error.message);
        callback({ error: error.message });
      },
    );
  },
});

function explain(reason: string) {
  alert(reason, '可以在系统设置里允许 Kinmora 使用。', [
    { text: '取消', style: 'cancel' },
    { text: '去设置', onPress: () => openSettings().catch(console.warn) },
  ]);
}
