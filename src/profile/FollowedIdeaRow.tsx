/*
 * Draws a followed project with its cover, title and a button to unfollow it. The button lies
 * outside the touchable area, so unfollowing doesn't also open the project. Both presses go to the
 * owner, which also supplies the loading flag.
 */
import { StyleSheet, Text, View } from 'react-native';
import noCover from '../image/no_cover.png';
import type { IdeaListRecord } from '../store/records/idea';
import { themeConstants } from '../theme';
import { Button, ButtonType } from '../ui/Button';
import { FallbackImage } from '../ui/FallbackImage';
import { memoRow } from '../ui/memoRow';
import { Touch } from '../ui/Touch';

/**
 * The record is narrowed to the two fields drawn here, so callers can pass any object that has
 * them.
 */
interface FollowedIdeaRowProps {
  /** `loading` is true while the project is being unfollowed. */
  idea: Pick<IdeaListRecord, 'cover' | 'title'> & { loading?: boolean };
  onPress: () => void;
  onUnfollow: () => void;
}

/** A project in the list of those that the member follows. */
export const FollowedIdeaRow = memoRow(function FollowedIdeaRow(props: FollowedIdeaRowProps) {
  const { cover, title, loading } = props.idea;
  return (
    <View style={styles.row}>
      <Touch label={title} style={styles.main} onPress={props.onPress}>
        <FallbackImage source={{ uri: cover }} alt={noCover} style={styles.cover} />
        <Text numberOfLines={2} style={styles.title}>
          {title}
        </Text>
      </Touch>
      <Button
        type={ButtonType.ghost}
        title="取消关注"
        loading={loading}
        buttonStyle={styles.button}
        titleStyle={styles.buttonTitle}
        indicatorColor={themeConstants.ASSIST_COLOR}
        onPress={props.onUnfollow}
      />
    </View>
  );
});

const { ASSIST_COLOR, LINE_BORDER_COLOR, SUBTITLE_FONT, TEXT_COLOR } = themeConstants;
/**
 * The button's left offset of 110 is the row's padding of 15, the cover's 80 and the gap of 15.
 * The height of 110 is the cover plus 15 above and below. Change these numbers together, or the
 * button no longer lines up with the title.
 */
const styles = StyleSheet.create({
  row: { height: 110, paddingHorizontal: 15 },
  main: { height: 110, paddingTop: 15, flexDirection: 'row', gap: 15 },
  cover: { width: 80, height: 80, borderRadius: 8 },
  title: { flex: 1, fontSize: SUBTITLE_FONT, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  /** Below the title, in the same column. */
  button: { position: 'absolute', left: 110, bottom: 15, width: 70, borderColor: LINE_BORDER_COLOR },
  buttonTitle: { color: ASSIST_COLOR },
});
