/*
 * Draws a section with the viewer's picture and an imitation of an input field. Nothing can be
 * typed here: the field is a touch area around a fixed hint, and pressing it calls `onComment`.
 */
import { StyleSheet, Text, View } from 'react-native';
import noAvatar from '../../image/no_avatar.png';
import { palette, themeConstants } from '../../theme';
import { SectionCard } from '../cards/SectionCard';
import { FallbackImage } from '../FallbackImage';
import { memoRow } from '../memoRow';
import { Touch } from '../Touch';

/**
 * Without a picture, `FallbackImage` gets an undefined `uri` and has `noAvatar` to fall back on.
 */
interface CommentEntryCardProps {
  /** The viewer's own picture. */
  avatar?: string;
  /**
   * Called by the field alone. The picture beside it has no press handler.
   */
  onComment: () => void;
}

/** Looks like a text field above the comments. A tap opens the page for writing a comment. */
export const CommentEntryCard = memoRow(function CommentEntryCard(props: CommentEntryCardProps) {
  return (
    <SectionCard title="评论" tailStyle={styles.card}>
      <View style={styles.row}>
        <FallbackImage source={{ uri: props.avatar }} alt={noAvatar} style={styles.avatar} />
        <Touch style={styles.field} hitSlop={{ top: 4, bottom: 4 }} onPress={props.onComment}>
          <Text style={styles.hint}>来谈谈你的想法</Text>
        </Touch>
      </View>
    </SectionCard>
  );
});

/**
 * The field is 36 high, and its `hitSlop` adds 4 above and 4 below, so 44 respond to a tap. The
 * field takes the width that the picture leaves over.
 */
const styles = StyleSheet.create({
  card: { paddingHorizontal: 15, paddingTop: 20, paddingBottom: 8 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  avatar: { width: 30, height: 30, borderRadius: 15 },
  field: {
    flex: 1,
    height: 36,
    paddingHorizontal: 12,
    borderRadius: 5,
    justifyContent: 'center',
    backgroundColor: themeConstants.SELECTABLE_BACK_COLOR,
  },
  hint: { fontSize: themeConstants.SUNTEXT_FONT, lineHeight: 20, color: palette.caption },
});
