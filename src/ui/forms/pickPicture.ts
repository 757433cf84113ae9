import { ImagePickerManager } from '../../platform/ImagePickerManager';
import { UMAnalyticsModule } from '../../platform/UMAnalyticsModule';
import { imagePickerConfig } from '../../shell/commonUtils/choices';
import { send } from '../../shell/store';
import { uploadErrorToLogger } from '../../store/actions/loggerActions';

/** Lets the member take or choose a picture. Errors and cancelling are logged on the service. */
export function pickPicture(onPicture: (uri: string) => void, { cropping = true } = {}): void {
  ImagePickerManager.showImagePicker({ ...imagePickerConfig, allowsEditing: cropping }, (answer) => {
    if (answer.data && answer.uri) return onPicture(answer.uri);
    send(uploadErrorToLogger(`image picker response:${JSON.stringify(answer)}`));
    if (answer.error) UMAnalyticsModule.onEventWithMap('image_picker_error', { error: answer.error });
  });
}
