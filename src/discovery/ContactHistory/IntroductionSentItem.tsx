/*
 * Draws one sent speed contact, with its text and sending time, and optionally a foot about the
 * receiver. The presence of onReceiver switches the foot on, so the same card also suits a list
 * where the receiver is already known. Inside the foot, is_friend decides between a link to the
 * chat and a plain note that the text was delivered.
 */
import { StyleSheet, Text, View } from 'react-native';
import noAvatar from '../../image/no_avatar.png';
import arrow from '../../image/tabbar_home_acc.png';
import type { IntroductionRecord } from '../../store/records/connection';
import { palette, themeConstants } from '../../theme';
import { UserNameRow } from '../../ui/cards/UserNameRow';
import { FallbackImage } from '../../ui/FallbackImage';
import { memoRow } from '../../ui/memoRow';
import { Picture } from '../../ui/Picture';
import { Touch } from '../../ui/Touch';
import { cardStyles } from './cardStyles';

interface IntroductionSentItemProps {
  introduction: IntroductionRecord;
  /** Opens the receiver's page. Without it, the card doesn't show the receiver. */
  onReceiver?: () => void;
  /**
   * Used only when the foot is shown and the receiver is a friend, so passing it without
   * onReceiver has no effect.
   */
  onChat?: () => void;
}

/** A speed contact that the member has sent. */
export const IntroductionSentItem = memoRow(function IntroductionSentItem({
  introduction,
  onReceiver,
  onChat,
}: IntroductionSentItemProps) {
  // The avatar belongs to the receiver here, as the press on it opens the receiver's page.
  const { avatar, content, created_at, is_friend } = introduction;
  return (
    <View style={cardStyles.card}>
      <Text style={cardStyles.content}>{content}</Text>
      <Text style={cardStyles.time}>{created_at}发送</Text>
      {onReceiver ? (
        <View style={styles.foot}>
          <Touch style={cardStyles.member} onPress={onReceiver}>
            <FallbackImage source={{ uri: avatar }} alt={noAvatar} style={cardStyles.avatar} />
            <View style={cardStyles.name}>
              <UserNameRow data={introduction} nameTextStyle={styles.name} />
            </View>
          </Touch>
          {is_friend ? (
            <Touch dim={0.7} style={styles.chat} onPress={onChat}>
              <Text style={styles.chatText}>已成为好友，和TA聊聊</Text>
              <Picture source={arrow} />
            </Touch>
          ) : (
            <Text style={styles.delivered}>已经送达</Text>
          )}
        </View>
      ) : null}
    </View>
  );
});

const { LINE_BORDER_COLOR, MAIN_COLOR, MINITEXT_FONT, SUNTEXT_FONT } = themeConstants;
/**
 * The bottom margin of -15 cancels the card's padding of 15, so the foot reaches down to the
 * card's edge. If a long name leaves too little room, the wrap puts the chat link or the note on a
 * second row.
 */
const styles = StyleSheet.create({
  foot: {
    minHeight: 56,
    marginTop: 12,
    marginBottom: -15,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 10,
    borderTopWidth: 1,
    borderTopColor: LINE_BORDER_COLOR,
  },
  name: { fontSize: SUNTEXT_FONT, lineHeight: 20 },
  chat: { minHeight: 44, flexShrink: 0, flexDirection: 'row', alignItems: 'center', gap: 4 },
  chatText: { fontSize: MINITEXT_FONT, lineHeight: 16, color: MAIN_COLOR },
  delivered: { flexShrink: 0, fontSize: MINITEXT_FONT, lineHeight: 16, color: palette.caption },
});
