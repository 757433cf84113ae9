import { ImagePickerManager } from '../../platform/ImagePickerManager';
import { UMAnalyticsModule } from '../../platform/UMAnalyticsModule';
import { imagePickerConfig } from '../../shell/commonUtils/choices';
import { send } from '../../shell/store';
import { uploadErrorToLogger } from '../../store/actions/loggerActions';

/** Takes one picture from camera or album. The service hears of every time that brings none. */
export function pickPicture(onPicture: (uri: string) => void, { cropping = true } = {}): void {
  ImagePickerManager.showImagePicker({ ...imagePickerConfig, allowsEditing: cropping }, (answer) => {
    if (answer.data && answer.uri) return onPicture(answer.uri);
    send(uploadErrorToLogger(`image picker response:${JSON.stringify(answer)}`));
    if (answer.error) UMAnalyticsModule.onEventWithMap('image_picker_error', { error: answer.error });
  });
}
