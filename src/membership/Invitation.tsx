/*
 * Shows the member's points, the rewards they can be exchanged for, and the ways to invite
 * friends. `useAnswer` loads the summary that the page is drawn from. An exchange goes from a
 * reward's button through `ask` to `redeem`, which hands the reply to `keep` as the new answer, so
 * points and buttons are up to date without another load. All rewards share one busy flag, so
 * while an exchange runs, presses on the others are ignored too.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import ground from '../image/invitation_back.png';
import invite from '../image/mission_invitation_yellow.png';
import { alert } from '../platform/dialogs';
import { screenWidth } from '../shell/commonUtils/metrics';
import { DropDownHolder } from '../shell/DropDownHolder';
import { type ScreenProps, useHeader } from '../shell/navigation';
import { useSend } from '../shell/store';
import { fetchReferrals, missionRedeem } from '../store/actions/missionActions';
import { fetchProfileData } from '../store/actions/profileActions';
import type { ReferralRecord } from '../store/records/mission';
import { bodyOf, listOf } from '../store/request';
import { palette, themeConstants } from '../theme';
import { Button, ButtonType } from '../ui/Button';
import { FloatingBackButton } from '../ui/bars/FloatingBackButton';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { useBusy } from '../ui/forms/useBusy';
import { ImageButton } from '../ui/ImageButton';
import { LoadingErrorView } from '../ui/LoadingErrorView';
import { Picture } from '../ui/Picture';
import { TextButton } from '../ui/TextButton';
import { useAnswer } from '../ui/useAnswer';

/** Lets members invite friends, and exchange the points earned for rewards. */
export default function Invitation({ navigation, route }: ScreenProps<'Invitation'>) {
  const send = useSend();
  const { answer, keep, view } = useAnswer(() => fetchReferrals(route.params.pid));
  const [busy, run] = useBusy();
  const summary = answer?.data;
  // Shared by the status bar and the back button. With an error the picture is not there, so its
  // colour is left out as well.
  const top = view.error ? undefined : SAND;
  useHeader({ statusColor: top });

  // Runs inside `run` after the member has confirmed. Success is judged by whether the reply has
  // `data`, and the message appears only then.
  async function redeem(id: number) {
    const body = bodyOf(await send(missionRedeem(id)));
    // Loads the points again, because they may have been spent despite the error.
    if (!body?.data) return view.onRetry();
    // The reply has its `data` in the same place as the loaded answer, which is why the page can
    // go on drawing from it.
    keep(body);
    DropDownHolder.showSuccess('', '已兑换成功');
    // The reward may be a membership or top cards, which the profile contains.
    send(fetchProfileData());
  }
  // Asks before any points are spent. The question cannot be dismissed by pressing beside it, so
  // the member has to pick one of the two buttons. `busy` concerns the exchange itself and not the
  // time the question is open.
  const ask = (id: number) =>
    alert(
      null,
      '本次兑换将消耗您相应积分，是否确认兑换？',
      [
        { text: '取消', style: 'cancel' },
        { text: '兑换', onPress: () => run(() => redeem(id)) },
      ],
      { cancelable: false },
    );
  // Both buttons for inviting use this. They are drawn only when there is a summary, so its flyer
  // can go along to the next page.
  const share = () => navigation.navigate('InvitationShare', { flyer: summary?.flyer });

  // `loaded` stands after the spread and replaces the value in `view`: an answer without `data`
  // does not count as loaded, since there would be nothing to draw.
  return (
    <View style={styles.page}>
      <FloatingBackButton black ground={top} onPress={navigation.goBack} />
      <LoadingErrorView {...view} ground={SAND} loaded={!!summary}>
        {summary ? (
          <ScrollView bounces={false} contentContainerStyle={styles.content}>
            <Picture source={ground} style={styles.ground} />
            <ImageButton image={invite} label="马上邀请好友" buttonStyle={styles.invite} onPress={share} />
            <View style={styles.panel}>
              {listOf(summary.rewards).map((reward) => (
                <Reward key={reward.id} reward={reward} busy={busy} onRedeem={() => ask(reward.id)} />
              ))}
              <Text style={styles.total}>
                当前已经成功邀请{summary.total_referrals}好友， 当前可用
                <Text style={styles.credits}>{summary.remaining_credits}</Text>积分
              </Text>
              <SubmitButton title="立即邀请" onPress={share} />
              <TextButton
                title="查看邀请记录"
                titleStyle={styles.link}
                buttonStyle={styles.history}
                onPress={() => navigation.navigate('InvitationHistory')}
              />
            </View>
          </ScrollView>
        ) : null}
      </LoadingErrorView>
    </View>
  );
}

interface RewardProps {
  /**
   * One entry of the summary's list; its `redeemable` decides whether the button can be used.
   */
  reward: ReferralRecord['rewards'][number];
  /** True while an exchange is running. */
  busy: boolean;
  /**
   * Opens the question only; the exchange follows after the confirmation.
   */
  onRedeem: () => void;
}

/**
 * Two separate conditions hold back an exchange. A reward that is not redeemable has a disabled
 * button, while `busy` only swallows the press, so the buttons do not flicker during a short
 * request.
 */
const Reward = ({ reward, busy, onRedeem }: RewardProps) => (
  <View style={styles.reward}>
    <View style={styles.tile}>
      <Picture source={{ uri: reward.icon }} style={styles.icon} />
    </View>
    <View style={styles.words}>
      <Text style={styles.title}>{reward.title}</Text>
      <Text style={styles.text}>{reward.description}</Text>
    </View>
    <Button
      type={ButtonType.primary}
      title="兑换"
      disable={!reward.redeemable}
      onPress={() => busy || onRedeem()}
    />
  </View>
);

/** The background colour of the picture at the top. */
const SAND = '#f6ede0';
/**
 * Keeps the picture's proportion at any width. A screen 375 wide gives about 728, the height that
 * the next constant counts in, and one 390 wide gives about 757.
 */
const HEIGHT = screenWidth * 1.9413;
/** The rewards begin on the white part of the picture, 250 points above the end of its 728. */
const WHITE_PART = (HEIGHT * 250) / 728;

const { BLUE_BACK_COLOR, MAIN_COLOR, RED_COLOR, TEXT_COLOR, WHITE_COLOR } = themeConstants;
/**
 * The panel is drawn over the picture by its negative top margin: 250 on a screen 375 wide, about
 * 260 on one 390 wide. The invite button is placed at about a third of the picture's height, 243
 * of 728. Both follow `HEIGHT`, so they keep their place on the picture when the screen's width
 * changes; fixed numbers would drift.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: WHITE_COLOR },
  content: { paddingBottom: 20 },
  ground: { width: screenWidth, height: HEIGHT, backgroundColor: SAND },
  invite: { position: 'absolute', top: HEIGHT * 0.3338, alignSelf: 'center' },
  panel: {
    marginTop: -WHITE_PART,
    paddingTop: 20,
    paddingHorizontal: 15,
    borderTopLeftRadius: 10,
    borderTopRightRadius: 10,
    backgroundColor: WHITE_COLOR,
  },
  reward: { minHeight: 62, flexDirection: 'row', alignItems: 'center', gap: 12 },
  tile: {
    width: 40,
    height: 40,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: BLUE_BACK_COLOR,
  },
  icon: { width: 24, height: 24 },
  words: { flex: 1 },
  title: { fontSize: 15, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  text: { fontSize: 12, lineHeight: 16, color: palette.inkSoft },
  total: {
    marginVertical: 20,
    fontSize: 13,
    lineHeight: 18,
    color: palette.inkSoft,
    textAlign: 'center',
  },
  credits: { color: RED_COLOR },
  history: {
    alignSelf: 'center',
    height: 44,
    marginTop: 8,
    paddingHorizontal: 20,
    justifyContent: 'center',
  },
  link: { fontSize: 14, lineHeight: 20, color: MAIN_COLOR },
});
