/*
 * Draws one comment with its writer, time and text, and picks its button from the record.
 * `noticeIn` decides first: a notice is shown in small type without a button. Otherwise
 * `can_delete` chooses between deleting and replying. The row changes nothing itself but calls the
 * functions it was given.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { CommentRecord } from '../../store/records/moment';
import { palette, themeConstants } from '../../theme';
import { ImageButton } from '../ImageButton';
import { memoRow } from '../memoRow';
import { TextButton } from '../TextButton';
import { noticeIn } from './noticeIn';

interface CommentItemProps {
  /**
   * `can_delete` stands for the viewer's own comment here, so a comment offers either deletion or
   * a reply, not both.
   */
  data: CommentRecord;
  /**
   * Opens the writer's page. Unlike the other two, it is also available on a notice.
   */
  onAvatar: () => void;
  onDelete: () => void;
  onReply: () => void;
}

/** A comment that the member can delete or reply to. Notices of the service have no button. */
export const CommentItem = memoRow(function CommentItem({ data, ...does }: CommentItemProps) {
  // The default for `comment` matters because `noticeIn` would otherwise search the text
  // "undefined".
  const { name, avatar, comment = '', created_at_friendly: time, can_delete: own } = data;
  // Undefined means an ordinary comment. For a notice only the part between the marks is shown:
  // "==补充了两张照片==" appears as 补充了两张照片.
  const notice = noticeIn(comment);
  return (
    <View style={styles.row}>
      <ImageButton
        image={{ uri: avatar }}
        label={`${name}的主页`}
        imageStyle={styles.avatar}
        onPress={does.onAvatar}
      />
      <View style={styles.column}>
        <View style={styles.head}>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          {notice === undefined ? (
            <TextButton
              title={own ? '删除' : '回复'}
              titleStyle={styles.action}
              hitSlop={11}
              onPress={own ? does.onDelete : does.onReply}
            />
          ) : null}
        </View>
        <Text style={styles.small}>{time}</Text>
        <Text style={notice === undefined ? styles.text : styles.small}>{notice ?? comment}</Text>
      </View>
    </View>
  );
});

const { MAIN_COLOR, MINITEXT_FONT, SMALLTITLE_FONT, SUBTITLE_FONT, TEXT_COLOR, TEXT_FONT } = themeConstants;
/**
 * The name may shrink, so a long one is cut and the button beside it stays visible. The button's
 * text is 22 high, and its `hitSlop` of 11 on each side makes 44 to tap.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12, paddingHorizontal: 15, paddingVertical: 12 },
  avatar: { width: 36, height: 36, borderRadius: 18 },
  column: { flex: 1, gap: 2 },
  head: { flexDirection: 'row', justifyContent: 'space-between', gap: 10 },
  name: { flexShrink: 1, fontSize: SUBTITLE_FONT, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  action: { fontSize: SMALLTITLE_FONT, lineHeight: 22, color: MAIN_COLOR },
  small: { fontSize: MINITEXT_FONT, lineHeight: 16, color: palette.caption },
  text: { marginTop: 4, fontSize: TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
});
