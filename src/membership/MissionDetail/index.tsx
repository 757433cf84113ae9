/*
 * Loads one task into the store and shows its reward, its numbered steps and the form for the
 * proof. A step may carry an action, whose redirect is either handled here or passed on to the
 * handler for notifications. The proof section gets the same task, so when it loads the detail
 * again, the whole page follows the store.
 */
import { StyleSheet, Text, View } from 'react-native';
import rewardIcon from '../../image/mission_reward_icon.png';
import stepIcon from '../../image/mission_step_icon.png';
import { pressKey } from '../../platform/pressKey';
import { askShareTarget, UMShareModule } from '../../platform/UMShareModule';
import { settings } from '../../settings';
import { NotificationHandler } from '../../shell/NotificationHandler';
import type { Navigation, ScreenProps } from '../../shell/navigation';
import { useAppSelector, useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { fetchDetail } from '../../store/actions/missionActions';
import type { Redirect } from '../../store/records/common';
import type { MissionRecord } from '../../store/records/mission';
import { listOf } from '../../store/request';
import { palette, themeConstants } from '../../theme';
import { FormPage } from '../../ui/forms/FormPage';
import { LoadingErrorView } from '../../ui/LoadingErrorView';
import { Picture } from '../../ui/Picture';
import { Proof } from './Proof';

/** One task: its reward, its steps, and the screenshot that proves it. */
export default function MissionDetail({ navigation, route }: ScreenProps<'MissionDetail'>) {
  // The id from the route decides which task belongs on this page. It is used both for the request
  // and to check what the store returns.
  const { missionId } = route.params;
  const send = useSend();
  const detail = useAppSelector(({ Mission }) => Mission.detail);
  const loading = useAppSelector(({ Mission }) => Mission.detailLoading);
  const error = useAppSelector(({ Mission }) => Mission.detailError);
  // The store keeps only the task that was opened last.
  const mission = String(detail?.id) === String(missionId) ? detail : undefined;
  // Serves the first load and the retry alike. The task arrives through the selectors above, not
  // through a return value, so void drops the promise.
  const load = () => void send(fetchDetail(missionId));
  useOnce(load);
  // The page counts as loaded only if the stored task has the id from the route. After opening
  // task 7 and then task 9, the store may still hold 7: mission is then undefined, and neither its
  // texts nor its proof form appear under the wrong id. Comparing as strings lets 9 match "9".
  return (
    <LoadingErrorView loading={loading} loaded={!!mission} error={error} onRetry={load}>
      {mission ? (
        <FormPage contentStyle={styles.page}>
          <Reward {...mission} />
          <Heading icon={stepIcon} title="领取步骤" />
          {listOf(mission.reward_instructions).map(({ text, action }, index) => (
            <View key={text} style={styles.step}>
              <Text style={styles.text}>{index + 1}. </Text>
              <Text style={[styles.text, styles.words]}>
                {text}
                {action ? (
                  <>
                    {', '}
                    <Text
                      role="link"
                      style={styles.link}
                      onPress={() => follow(action.redirect, navigation)}
                      {...pressKey(() => follow(action.redirect, navigation))}
                    >
                      {action.text}
                    </Text>
                  </>
                ) : null}
              </Text>
            </View>
          ))}
          <Proof mission={mission} />
        </FormPage>
      ) : null}
    </LoadingErrorView>
  );
}

/**
 * Takes the task's fields directly as props, since the page spreads the record into it. A field
 * added to MissionRecord therefore reaches this component without a change to the call.
 */
const Reward = (mission: MissionRecord) => (
  <>
    <View style={styles.top}>
      <View style={styles.words}>
        <Text role="heading" aria-level={2} style={styles.title}>
          {mission.title}
        </Text>
        <Text style={styles.count}>{mission.total_rewarded}位合伙人已经成功领取</Text>
        <Text style={[styles.text, styles.description]}>{mission.description}</Text>
      </View>
      <View style={styles.tile}>
        <Picture source={{ uri: mission.reward_icon }} style={styles.icon} />
      </View>
    </View>
    <Heading icon={rewardIcon} title="任务奖励" />
    <Text style={styles.text}>{mission.reward_title}</Text>
  </>
);

/**
 * The icon is a number because React Native represents a bundled image by the number that require
 * or import yields. A remote image would need a source object with a uri, as the reward's icon
 * has.
 */
const Heading = ({ icon, title }: { icon: number; title: string }) => (
  <View style={styles.heading}>
    <Picture source={icon} />
    <Text role="heading" aria-level={2} style={styles.subtitle}>
      {title}
    </Text>
  </View>
);

/** Opens what a step leads to: sharing the app, the member's flyer, or any page of the app. */
function follow(redirect: Redirect, navigation: Navigation) {
  // The kind of redirect is told by which key is present, whatever its value, so a key with the
  // value false would still match. The order matters if an object has several keys: the site comes
  // before the flyer, and the general handler gets only what neither check has caught.
  if ('check_kinmora_web' in redirect) {
    // The share starts only once askShareTarget calls back with a target. The texts and the link
    // are fixed, so they don't depend on the task. The flyer's branch below passes empty params,
    // which makes that page request the flyer itself.
    askShareTarget((target) =>
      UMShareModule.share(
        'Kinmora-找到一起创业的生意伙伴',
        null,
        settings.pages.site,
        'Kinmora用户分享',
        target,
      ),
    );
  } else if ('check_kinmora_card' in redirect) navigation.navigate('InvitationShare', {});
  else NotificationHandler.handleNotification({ redirect, navigator: navigation, currentRoute: 'Profile' });
}

/**
 * Taken out of the theme once, when the module loads. The styles below are likewise created once
 * and shared by the page, Reward and Heading.
 */
const { BLUE_BACK_COLOR, MAIN_COLOR, TEXT_COLOR } = themeConstants;
const styles = StyleSheet.create({
  page: { paddingHorizontal: 15 },
  top: { flexDirection: 'row', gap: 15, paddingTop: 12 },
  words: { flex: 1 },
  title: { fontSize: 20, lineHeight: 26, fontWeight: 'bold', color: TEXT_COLOR },
  count: { marginTop: 2, fontSize: 13, lineHeight: 18, color: palette.inkSoft },
  description: { marginTop: 12 },
  tile: {
    width: 56,
    height: 56,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: BLUE_BACK_COLOR,
  },
  icon: { width: 30, height: 30 },
  heading: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 25, marginBottom: 6 },
  subtitle: { fontSize: 16, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  step: { flexDirection: 'row', paddingVertical: 4 },
  text: { fontSize: 15, lineHeight: 22, color: TEXT_COLOR },
  link: { color: MAIN_COLOR },
});
