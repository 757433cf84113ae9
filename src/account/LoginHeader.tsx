import { StyleSheet, Text, View } from 'react-native';
import { screenHeight, screenWidth } from '../shell/commonUtils/metrics';
import { commonStyles } from '../ui/commonStyles';
import { Picture } from '../ui/Picture';

/** A picture of two people with a greeting. */
export function LoginHeader(props: { title: string; subTitle: string; picture: number }) {
  return (
    <View style={styles.header}>
      <Text role="heading" style={[commonStyles.big_title_text_nw, styles.title]}>
        {`${props.title}\n${props.subTitle}`}
      </Text>
      <Picture source={props.picture} style={styles.picture} />
    </View>
  );
}

/** On low screens the picture is smaller, so that the whole sign-in fits without scrolling. */
const low = screenHeight < 700;
const side = Math.round((screenWidth * 185) / 375);

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    marginTop: 30,
    marginBottom: low ? 0 : 15,
    marginRight: -10,
  },
  title: { flex: 1, lineHeight: (screenWidth * 43) / 375 },
  picture: { width: side, height: side },
});
