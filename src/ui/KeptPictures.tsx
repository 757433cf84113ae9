import { StyleSheet, View } from 'react-native';
import errorMark from '../image/alertView_error.png';
import infoMark from '../image/alertView_info.png';
import successMark from '../image/alertView_success.png';
import placeholder from '../image/image.png';
import back from '../image/navigation_back.png';
import backBlack from '../image/navigation_back_black.png';
import noAvatar from '../image/no_avatar.png';
import pageError from '../image/page_error.png';
import { Picture } from './Picture';

const pictures = [back, backBlack, errorMark, infoMark, successMark, pageError, noAvatar, placeholder];

/** What must show when the connection is gone; a browser fetches it while there is one. */
export const KeptPictures = () => (
  <View style={styles.unseen}>
    {pictures.map((picture, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes
      <Picture key={index} source={picture} />
    ))}
  </View>
);

const styles = StyleSheet.create({ unseen: { display: 'none' } });
