import { type ImageStyle, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { FallbackImage } from '../FallbackImage';
import { RemoveButton } from '../RemoveButton';
import { Touch } from '../Touch';

interface UploadThumbnailProps {
  /** The chosen file: one of the app's own pictures, or an address in `imageURI`. */
  image?: number;
  imageURI?: string | null;
  /** Shown while nothing is chosen. */
  uploader: number;
  closable?: boolean;
  /** The name for screen readers. */
  label?: string;
  onPress?: () => void;
  onClose?: () => void;
  imageStyle?: StyleProp<ImageStyle>;
  containerStyle?: StyleProp<ViewStyle>;
}

/** A tile to choose one file, which it then shows. */
export function UploadThumbnail(props: UploadThumbnailProps) {
  const { image, imageURI, uploader, closable = true, label, onClose } = props;
  const filled = image !== undefined || !!imageURI;
  return (
    <View style={[styles.tile, props.containerStyle]}>
      <Touch label={label} onPress={props.onPress}>
        <FallbackImage
          source={image ?? (imageURI ? { uri: imageURI } : uploader)}
          alt={uploader}
          style={[styles.picture, props.imageStyle]}
        />
      </Touch>
      {filled && closable ? <RemoveButton label={`移除${label ?? '图片'}`} onPress={onClose} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  tile: { alignSelf: 'center', marginTop: 20 },
  picture: { width: (screenWidth * 2) / 3, height: screenWidth * 0.4 },
});
