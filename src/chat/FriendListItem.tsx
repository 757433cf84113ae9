/*
 * Draws a friend's picture, name and role as one row that can be pressed or swiped. It only reads
 * the record it is given and leaves both actions to the parent's handlers.
 */
import { StyleSheet, Text, View } from 'react-native';
import noAvatar from '../image/no_avatar.png';
import type { UserRecord } from '../store/records/member';
import { themeConstants } from '../theme';
import { commonStyles } from '../ui/commonStyles';
import { FallbackImage } from '../ui/FallbackImage';
import { SwipeRow } from '../ui/lists/SwipeRow';
import { memoRow } from '../ui/memoRow';
import { Touch } from '../ui/Touch';

interface FriendListItemProps {
  friend: UserRecord;
  onPress: () => void;
  /**
   * SwipeRow gets this handler as it is. The row itself asks for no confirmation, so that is up to
   * the parent.
   */
  onDelete: () => void;
}

/** A friend's row. Swiping it to the left shows the button to remove the friend. */
export const FriendListItem = memoRow(function FriendListItem(props: FriendListItemProps) {
  // An empty or absent role falls through `||` to a text saying that the friend hasn't disclosed
  // any experience.
  const { name, avatar, status_role: role } = props.friend;
  return (
    <SwipeRow name={name} onDelete={props.onDelete}>
      <Touch style={styles.row} onPress={props.onPress}>
        <FallbackImage source={{ uri: avatar }} alt={noAvatar} style={styles.avatar} />
        <View style={styles.texts}>
          <Text numberOfLines={1} style={[commonStyles.font_16_bold_blk, styles.name]}>
            {name}
          </Text>
          <Text numberOfLines={1} style={[commonStyles.font_13_nrl_gry, styles.role]}>
            {role || '未透露经历'}
          </Text>
        </View>
      </Touch>
    </SwipeRow>
  );
});

const { DIVISION_BACK_COLOR, WHITE_COLOR } = themeConstants;
/**
 * The border belongs to `texts`, which stretches over the row's height, so the dividing line
 * starts after the picture.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 70,
    paddingLeft: 15,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 15,
    backgroundColor: WHITE_COLOR,
  },
  avatar: { width: 40, height: 40, borderRadius: 20 },
  texts: {
    flex: 1,
    alignSelf: 'stretch',
    paddingRight: 15,
    justifyContent: 'center',
    gap: 3,
    borderBottomWidth: 1,
    borderBottomColor: DIVISION_BACK_COLOR,
  },
  name: { lineHeight: 22 },
  role: { lineHeight: 18 },
});
