/*
 * Combines a field title with a tile that shows the chosen video. The form of `videoDic` decides
 * both the picture and what a tap does, and the parent does the choosing and removing through
 * `onUpload` and `onClose`.
 */
import { View } from 'react-native';
import add from '../../image/upload_video.png';
import stored from '../../image/upload_video_done.png';
import { KMNativeBridge } from '../../platform/KMNativeBridge';
import type { PickedVideo } from '../../platform/types';
import { FormFieldTitle } from './FormFieldTitle';
import { formFieldStyles } from './formFieldStyles';
import { UploadThumbnail } from './UploadThumbnail';

interface VideoUploadFieldProps {
  /** The chosen video, or the address of a stored one. */
  videoDic?: PickedVideo | string;
  title: string;
  required?: boolean;
  onUpload: () => void;
  onClose?: () => void;
}

/** A form field for a video. A tap plays the video. */
export function VideoUploadField({ videoDic, title, required, onUpload, onClose }: VideoUploadFieldProps) {
  const picked = typeof videoDic === 'object' ? videoDic : undefined;
  // A stored video is its own address; a picked one carries it in `url`. With an address a tap
  // plays the video, without one it calls `onUpload`. A stored video has no preview image, so the
  // tile shows the `stored` picture for it.
  const url = typeof videoDic === 'string' ? videoDic : videoDic?.url;
  return (
    <View style={formFieldStyles.field}>
      <FormFieldTitle title={title} required={required} />
      <UploadThumbnail
        label={title}
        image={videoDic && !picked?.image ? stored : undefined}
        imageURI={picked?.image}
        uploader={add}
        imageStyle={formFieldStyles.tile}
        containerStyle={formFieldStyles.tileFrame}
        onPress={() => (url ? KMNativeBridge.pushToVideoPlayerController(url) : onUpload())}
        onClose={onClose}
      />
    </View>
  );
}
