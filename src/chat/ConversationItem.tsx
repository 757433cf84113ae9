/*
 * Draws one chat as a row that can be pressed or swiped: the picture with its unread number, and
 * beside it the name, the age and the latest message. The row keeps no state and formats nothing;
 * texts, number and handlers come from the parent. A press reaches `onPress` through Touch, while
 * deletion reaches `onDelete` through the surrounding SwipeRow.
 */
import { StyleSheet, Text, View } from 'react-native';
import noAvatar from '../image/no_avatar.png';
import { palette, themeConstants } from '../theme';
import { FallbackImage } from '../ui/FallbackImage';
import { SwipeRow } from '../ui/lists/SwipeRow';
import { memoRow } from '../ui/memoRow';
import { Touch } from '../ui/Touch';
import { UnreadBadge } from './UnreadBadge';

interface ConversationItemProps {
  name: string;
  avatar: string;
  /** The latest message and its age. */
  snippet: string;
  time: string;
  /**
   * Above zero it makes the name bold and shows the badge: 3 gives a bold name and a "3", while 0
   * gives a plain name and no badge, since UnreadBadge then renders nothing.
   */
  unread: number;
  onPress: () => void;
  onDelete: () => void;
}

/** A row in the list of chats. */
export const ConversationItem = memoRow(function ConversationItem(props: ConversationItemProps) {
  return (
    <SwipeRow name={props.name} onDelete={props.onDelete}>
      <Touch style={styles.row} onPress={props.onPress}>
        <View>
          <FallbackImage source={{ uri: props.avatar }} alt={noAvatar} style={styles.avatar} />
          <UnreadBadge count={props.unread} style={styles.badge} />
        </View>
        <View style={styles.texts}>
          <View style={styles.line}>
            <Text numberOfLines={1} style={[styles.name, props.unread > 0 && styles.unread]}>
              {props.name}
            </Text>
            <Text style={styles.time}>{props.time}</Text>
          </View>
          <Text numberOfLines={1} style={styles.snippet}>
            {props.snippet}
          </Text>
        </View>
      </Touch>
    </SwipeRow>
  );
});

const { DIVISION_BACK_COLOR, MINITEXT_FONT, SUNTEXT_FONT, TEXT_COLOR, TITLE_FONT, WHITE_COLOR } =
  themeConstants;
/**
 * `badge` adds the horizontal side, because UnreadBadge sets `top` but neither `left` nor `right`.
 * The name may shrink and the time may not, so a long name is cut off and the age stays whole.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 70,
    paddingLeft: 15,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 13,
    backgroundColor: WHITE_COLOR,
  },
  avatar: { width: 42, height: 42, borderRadius: 21 },
  badge: { right: -4 },
  texts: {
    flex: 1,
    alignSelf: 'stretch',
    paddingRight: 15,
    paddingBottom: 3,
    justifyContent: 'center',
    gap: 2,
    borderBottomWidth: 1,
    borderBottomColor: DIVISION_BACK_COLOR,
  },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 10 },
  name: { flexShrink: 1, fontSize: TITLE_FONT, lineHeight: 24, color: TEXT_COLOR },
  unread: { fontWeight: 'bold' },
  time: { flexShrink: 0, fontSize: MINITEXT_FONT, lineHeight: 16, color: palette.caption },
  snippet: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: palette.inkSoft },
});
