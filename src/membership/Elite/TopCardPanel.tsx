/*
 * Shows whether the member's card is at the top, and lets the member put it there or take it back.
 * The position, the number of cards left and the member's id come from `profile`; only the choice
 * about contact details is kept here. Both actions go through `ask`, and after the confirmation
 * `change` sends the request inside `run`. The reply is only checked for its count of cards, while
 * the numbers on the screen are still read from `profile`.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import topButton from '../../image/elite_top.png';
import example from '../../image/elite_top_example.png';
import topButtonGray from '../../image/elite_top_gray.png';
import { alert } from '../../platform/dialogs';
import { pressKey } from '../../platform/pressKey';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { useSend } from '../../shell/store';
import { fetchUserList } from '../../store/actions/homeActions';
import { fetchProfileData, retopUser, untopUser } from '../../store/actions/profileActions';
import type { TopCardStatus } from '../../store/records/payment';
import type { ProfileRecord } from '../../store/records/profile';
import { bodyOf, type RequestAction, type ResponseBody } from '../../store/request';
import { palette, themeConstants } from '../../theme';
import { CheckboxField } from '../../ui/forms/CheckboxField';
import { useBusy } from '../../ui/forms/useBusy';
import { ImageButton } from '../../ui/ImageButton';
import { Picture } from '../../ui/Picture';
import { WidePicture } from '../../ui/WidePicture';

/**
 * Builds the request for a member's id. `untopUser` fits as it is, while `retopUser` is wrapped
 * because it also takes the choice about contact details.
 */
type Change = (memberId: number) => RequestAction<ResponseBody & TopCardStatus>;

interface TopCardPanelProps {
  profile: Partial<ProfileRecord> | null;
  /** An example of a card at the top. Without it the app's own picture shows. */
  picture?: string;
}

/** Puts the member's card at the top of the list of partners, and takes it back. */
export function TopCardPanel({ profile, picture }: TopCardPanelProps) {
  const send = useSend();
  // Only the runner is taken, so nothing in the panel looks different while a request is under
  // way.
  const [, run] = useBusy();
  // Without a profile there are no cards and no place, so the panel shows the gray button and the
  // texts for a card that is not at the top.
  const { current_top_pos: place, remaining_top_cards: cards = 0, user } = profile ?? {};
  /** Undefined until the member uses the switch. */
  const [typed, setOpen] = useState<boolean>();
  // The member's own choice comes first, then the stored setting, then true. It has to be `??`,
  // because false is a real answer: with nothing chosen and a stored false, the box is empty,
  // where `||` would tick it.
  const open = typed ?? profile?.user_top_with_direct_contact ?? true;

  async function change(request: Change) {
    // The request needs the member's id, so without a user the confirmation ends here.
    if (!user) return;
    // Using the last card leaves 0, which is still an answer. That is why the count is compared
    // with undefined below and not tested for truth.
    const status = bodyOf(await send(request(user.id)));
    // Without an answer, the card may have been used all the same.
    if (status?.remaining_top_cards === undefined) await send(fetchProfileData());
    // The member's own card has moved in it.
    send(fetchUserList(1));
  }
  // The request starts only from the confirming button; closing the question in another way sends
  // nothing.
  const ask = (question: string, request: Change) =>
    alert(
      null,
      question,
      [
        { text: '取消', style: 'cancel' },
        { text: '确定', onPress: () => run(() => change(request)) },
      ],
      { cancelable: true },
    );

  // The button can be pressed without cards too, so that this message can explain the gray
  // picture.
  function use() {
    if (!cards) return alert(null, '您当前已没有置顶卡，请先购买', [{ text: '好' }]);
    // `open` is the value at the time of the press, so the request carries the choice that was on
    // the screen when the question appeared.
    ask('即将使用一张置顶卡，使用后您的用户卡片会即刻在首页用户列置顶展示', (id) => retopUser(id, open));
  }
  const cancel = () => ask('即将取消当前置顶,已使用的置顶卡不会退回，请知悉', untopUser);

  return (
    <View style={styles.panel}>
      {picture ? (
        <WidePicture uri={picture} width={WIDTH} />
      ) : (
        <Picture source={example} style={styles.example} />
      )}
      {place ? (
        <>
          <Text style={styles.title}>当前您的卡片置顶中</Text>
          <Text style={styles.text}>因有其他用户同时置顶，您当前的排名是第{place}位</Text>
          <Text style={styles.text}>再次使用置顶卡后可升至第1位</Text>
        </>
      ) : (
        <>
          <Text style={styles.title}>当前您的卡片未在置顶状态</Text>
          <Text style={styles.text}>点击下面的置顶按钮后可升至第1位</Text>
        </>
      )}
      <ImageButton
        image={cards ? topButton : topButtonGray}
        label="置顶"
        imageStyle={styles.button}
        buttonStyle={styles.top}
        onPress={use}
      />
      <Text style={styles.text}>剩余{cards}张置顶卡</Text>
      <Text style={[styles.text, styles.question]}>置顶后是否允许所有人可直接查看我的联系方式</Text>
      <View style={styles.choice}>
        <CheckboxField title="可以" status={open} onPress={() => setOpen(!open)} />
      </View>
      {place ? (
        <Text style={styles.text}>
          * 如果需要取消置顶可以点击
          <Text role="button" style={styles.link} onPress={cancel} {...pressKey(cancel)}>
            这里
          </Text>
        </Text>
      ) : null}
    </View>
  );
}

/**
 * Shared by both pictures. On a screen 390 wide it is 179.4, and the app's own example, with its
 * proportion of 180 to 200, becomes about 199.3 high.
 */
const WIDTH = screenWidth * 0.46;

const { MAIN_COLOR, TEXT_COLOR } = themeConstants;
const styles = StyleSheet.create({
  panel: { marginTop: 30, paddingHorizontal: 15, alignItems: 'center' },
  example: { width: WIDTH, height: (WIDTH * 200) / 180 },
  title: {
    marginTop: 20,
    marginBottom: 4,
    fontSize: 16,
    lineHeight: 22,
    fontWeight: 'bold',
    color: TEXT_COLOR,
  },
  text: { fontSize: 13, lineHeight: 20, color: palette.inkSoft, textAlign: 'center' },
  top: { marginVertical: 15 },
  button: { width: 72, height: 72 },
  question: { marginTop: 20 },
  choice: { width: 80, marginTop: -12, marginBottom: 6 },
  link: { color: MAIN_COLOR },
});
