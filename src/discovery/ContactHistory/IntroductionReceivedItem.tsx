/*
 * Draws one received speed contact as a card that is pressable as a whole: the sender, the text
 * and the delivery time. It takes everything from the introduction record and leaves the reaction
 * to a press to the list that renders it. A record with the status 'pending' also gets the unread
 * mark.
 */
import { StyleSheet, Text, View } from 'react-native';
import unread from '../../image/contact_unread.png';
import noAvatar from '../../image/no_avatar.png';
import type { IntroductionRecord } from '../../store/records/connection';
import { UserNameRow } from '../../ui/cards/UserNameRow';
import { FallbackImage } from '../../ui/FallbackImage';
import { memoRow } from '../../ui/memoRow';
import { Picture } from '../../ui/Picture';
import { Touch } from '../../ui/Touch';
import { cardStyles } from './cardStyles';

interface IntroductionReceivedItemProps {
  introduction: IntroductionRecord;
  onPress: () => void;
}

/** A speed contact that the member has received. */
export const IntroductionReceivedItem = memoRow(function IntroductionReceivedItem({
  introduction,
  onPress,
}: IntroductionReceivedItemProps) {
  const { avatar, content, created_at, status } = introduction;
  return (
    <Touch style={cardStyles.card} onPress={onPress}>
      {status === 'pending' ? <Picture source={unread} label="未读" style={styles.unread} /> : null}
      <View style={cardStyles.member}>
        <FallbackImage source={{ uri: avatar }} alt={noAvatar} style={cardStyles.avatar} />
        <View style={cardStyles.name}>
          <UserNameRow data={introduction} />
        </View>
      </View>
      <Text style={[cardStyles.content, styles.content]}>{content}</Text>
      <Text style={cardStyles.time}>{created_at}送达</Text>
    </Touch>
  );
});

/**
 * The mark is positioned absolutely, so it moves no other content. The shared card hides its
 * overflow, which clips the mark to the rounded corner.
 */
const styles = StyleSheet.create({
  unread: { position: 'absolute', top: 0, right: 0 },
  content: { marginTop: 10 },
});
