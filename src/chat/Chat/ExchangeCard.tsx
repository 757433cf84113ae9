/*
 * Draws a card about exchanging a WeChat id or phone number. `exchangeCard` works out the texts
 * and the kind of foot from the message, and this component turns them into views. The foot
 * `decide` gives the buttons to refuse or accept, and `use` gives a call button for a phone number
 * or a line that copies a WeChat id. The card changes nothing itself: the callbacks do, and a
 * changed message draws it anew.
 */
import { StyleSheet, Text, View } from 'react-native';
import phoneIcon from '../../image/chat_phone.png';
import wechatIcon from '../../image/chat_wechat.png';
import arrow from '../../image/tabbar_home_acc.png';
import type { KMMessage } from '../../store/records/message';
import { type CardStatus, EMMessageBodyType, KMMessageBodyStatus } from '../../store/types/imMessageTypes';
import { palette, themeConstants } from '../../theme';
import { Picture } from '../../ui/Picture';
import { Touch } from '../../ui/Touch';
import { ButtonType, ChatCardButton } from '../ChatCardButton';
import { exchangeCard } from './exchangeCard';

export interface ExchangeCardActions {
  /**
   * Serves both buttons; the status tells whether the member accepted or refused.
   */
  onAcceptRefuse?: (message: KMMessage, status: CardStatus) => void;
  /**
   * Gets the full account, like `onMakeCall`, and not the text shown on the card.
   */
  onCopyAcount?: (account: string) => void;
  onMakeCall?: (account: string) => void;
}

interface ExchangeCardProps extends ExchangeCardActions {
  message: KMMessage;
  receiverName: string;
}

const { KMMessageBodyStatusAccepted, KMMessageBodyStatusRefused } = KMMessageBodyStatus;

/** A request for the WeChat id or phone number, or the answer to one. */
export function ExchangeCard(props: ExchangeCardProps) {
  const { message } = props;
  // An empty nickname in the message counts as missing, so the name from the chat is used instead.
  const card = exchangeCard(message, message.contactNickName || props.receiverName);
  // Anything that isn't a phone request is drawn as one for a WeChat id.
  const byPhone = message.body.type === EMMessageBodyType.KMMessageBodyTypePhone;
  // The real account, for calling and copying. It can differ from `card.account`, which is made
  // for showing: an open request for `lin` can read `******` there. Don't show this value in its
  // place.
  const account = message.body.account ?? '';
  return (
    <View style={styles.card}>
      <Text style={styles.title}>{card.title}</Text>
      <View style={styles.line}>
        <Picture source={byPhone ? phoneIcon : wechatIcon} />
        <Text style={styles.account}>{card.account}</Text>
      </View>
      {card.hint ? <Text style={styles.hint}>{card.hint}</Text> : null}
      {card.foot === 'decide' ? (
        <View style={styles.buttons}>
          <ChatCardButton
            text="拒绝请求"
            type={ButtonType.ButtonTypeGhost}
            onPress={() => props.onAcceptRefuse?.(message, KMMessageBodyStatusRefused)}
          />
          <ChatCardButton
            text={card.exchange}
            onPress={() => props.onAcceptRefuse?.(message, KMMessageBodyStatusAccepted)}
          />
        </View>
      ) : null}
      {card.foot === 'use' && byPhone ? (
        <View style={styles.buttons}>
          <ChatCardButton text="呼叫" onPress={() => props.onMakeCall?.(account)} />
        </View>
      ) : null}
      {card.foot === 'use' && !byPhone ? (
        <Touch hitSlop={reach} style={styles.copy} onPress={() => props.onCopyAcount?.(account)}>
          <Text style={styles.copyText}>已交换，点击复制账号</Text>
          <Picture source={arrow} />
        </Touch>
      ) : null}
      {card.note ? <Text style={styles.note}>{card.note}</Text> : null}
    </View>
  );
}

/**
 * Makes the copy line easier to hit: text 20 high plus 12 above and below can be touched over a
 * height of 44.
 */
const reach = { top: 12, bottom: 12, left: 12, right: 12 };

const { MAIN_COLOR, MINITEXT_FONT, SUNTEXT_FONT, TEXT_COLOR, WHITE_COLOR } = themeConstants;
/**
 * The card is 240 wide, and the padding of 12 on both sides leaves 216 for its content. On a
 * narrow screen it may shrink, and the account can shrink beside its icon too, so a long one wraps
 * instead of running out of the card.
 */
const styles = StyleSheet.create({
  card: { flexShrink: 1, width: 240, padding: 12, borderRadius: 8, backgroundColor: WHITE_COLOR },
  title: { fontSize: SUNTEXT_FONT, lineHeight: 20, fontWeight: 'bold', color: TEXT_COLOR },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6, marginTop: 8 },
  account: { flexShrink: 1, fontSize: SUNTEXT_FONT, lineHeight: 20, color: TEXT_COLOR },
  hint: { marginTop: 6, fontSize: MINITEXT_FONT, lineHeight: 18, color: palette.caption },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: 10, marginTop: 12 },
  copy: { flexDirection: 'row', alignItems: 'center', gap: 4, marginTop: 10 },
  copyText: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: MAIN_COLOR },
  note: {
    marginTop: 10,
    fontSize: MINITEXT_FONT,
    lineHeight: 16,
    color: palette.caption,
    textAlign: 'right',
  },
});
