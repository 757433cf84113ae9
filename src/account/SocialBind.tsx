/*
 * Lists the member's links to WeChat, the WeChat service account and email, each with the action
 * that fits its state. What is shown comes from the profile in the store, which is loaded here
 * only if it isn't there yet. Linking goes through `useWechatBinding` and unlinking through a
 * confirmation, and both end in `showLinked`, which updates the store and fetches the affected
 * data again. If linking fails, the hook's `help` props feed the help dialog at the end of the
 * page.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import emailIcon from '../image/bind_email.png';
import arrow from '../image/cell_acc.png';
import wechatIcon from '../image/home_detail_wx.png';
import serviceIcon from '../image/service_account.png';
import { clipboard } from '../platform/clipboard';
import { alert } from '../platform/dialogs';
import { wechat } from '../platform/wechat';
import type { ScreenProps } from '../shell/navigation';
import { useAppSelector, useSend } from '../shell/store';
import { useOnce } from '../shell/useOnce';
import { unBindWechat } from '../store/actions/loginActions';
import * as profileActions from '../store/actions/profileActions';
import { palette, themeConstants } from '../theme';
import { Button, ButtonType } from '../ui/Button';
import { useBusy } from '../ui/forms/useBusy';
import { LoadingErrorView } from '../ui/LoadingErrorView';
import { Picture } from '../ui/Picture';
import { Touch } from '../ui/Touch';
import { useWechatBinding } from './useWechatBinding';
import { WechatBindingHelpModal } from './WechatBindingHelpModal';

/**
 * Used both in the dialog's text and for the clipboard, so the member pastes exactly the name that
 * was announced.
 */
const SERVICE_ACCOUNT = 'Kinmora会员服务';

/** The member's accounts elsewhere, and the ways to link them. */
export default function SocialBind({ navigation, route }: ScreenProps<'SocialBind'>) {
  const send = useSend();
  const profile = useAppSelector((state) => state.Profile.profile);
  const loading = useAppSelector((state) => state.Profile.profileLoading);
  const error = useAppSelector((state) => state.Profile.profileError);
  const [unbinding, run] = useBusy();
  const { binding, bind, help } = useWechatBinding(navigation, () => showLinked(true));
  // Linking and unlinking share one flag, so neither can be started from its button as if the
  // other weren't running. The button for adding an email shows it too.
  const busy = binding || unbinding;

  // Also serves as the retry of the error view, so it doesn't check whether a profile is already
  // there.
  const load = () => send(profileActions.fetchProfileData(route.params.pid));
  useOnce(() => {
    if (!profile) load();
  });

  // Records the new state first and then requests the data that depends on it. None of the calls
  // is awaited, so the requests don't wait for each other.
  function showLinked(linked: boolean) {
    send(profileActions.changeWechatStatus(linked));
    send(profileActions.fetchNotySetting());
    // The menu of the profile tab also shows whether WeChat is linked.
    send(profileActions.fetchProfileData());
  }

  // Nothing happens until the member confirms; the cancel button has no handler of its own.
  const askToUnbind = () =>
    alert(null, '是否要取消微信关联', [
      { text: '取消', style: 'cancel' },
      {
        text: '确定',
        // Going through `run` ties the request to `unbinding`, and through it to the loading state
        // of the buttons.
        onPress: () =>
          run(async () => {
            // On an error the store isn't touched, so the row goes on showing WeChat as linked and
            // the member can try again.
            const answer = await send(unBindWechat());
            if (!answer.error) showLinked(false);
          }),
      },
    ]);

  function follow() {
    // A profile that hasn't been loaded counts as not linked. Following comes second because the
    // member is asked to link WeChat first.
    if (!profile?.has_wechat) return alert('您还没有关联微信哦', '请先关联微信，再关注服务号');
    alert(null, `已复制我们的服务号名称:”${SERVICE_ACCOUNT}“，打开微信后可以直接在顶部搜索栏粘贴搜索哦~`, [
      { text: '暂时不用', style: 'cancel' },
      {
        text: '打开微信',
        // The clipboard is written only when the member agrees to open WeChat, and before the app
        // switch, so the name is ready to paste on arrival. Choosing not now leaves the clipboard
        // as it was.
        onPress() {
          clipboard.set(SERVICE_ACCOUNT);
          wechat.open();
        },
      },
    ]);
  }

  const openEmail = () => navigation.navigate('BindEmail');
  // Loading and error are passed on only while there is no profile. Fetching again after a change
  // therefore doesn't replace the rows with a spinner, and a failed refresh doesn't hide them.
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <LoadingErrorView
        loading={loading && !profile}
        error={!profile && error}
        loaded={!!profile}
        onRetry={load}
      >
        <Account icon={wechatIcon} title="微信" text="关联后可使用微信一键登陆">
          {profile?.has_wechat ? (
            <Action title="取消关联" name="取消关联微信" loading={busy} onPress={askToUnbind} />
          ) : (
            <Action title="关联" name="关联微信" loading={busy} onPress={bind} />
          )}
        </Account>
        <Account
          icon={serviceIcon}
          title="Kinmora微信通知"
          text="关注后可在离线时及时收到好友请求，极速联系等通知消息"
        >
          {profile?.has_service_account ? (
            <Text style={styles.state}>已关注</Text>
          ) : (
            <Action title="关注" name="关注服务号" onPress={follow} />
          )}
        </Account>
        <Account icon={emailIcon} title="邮箱" text="及时收取活动和重要事宜通知">
          {profile?.email_status === 'empty' ? (
            <Action title="关联" name="关联邮箱" loading={busy} onPress={openEmail} />
          ) : (
            <Touch hitSlop={12} style={styles.email} onPress={openEmail}>
              <Text style={styles.state}>{profile?.email_status_formatted}</Text>
              <Picture source={arrow} resizeMode="center" />
            </Touch>
          )}
        </Account>
      </LoadingErrorView>
      <WechatBindingHelpModal {...help} />
    </ScrollView>
  );
}

/**
 * The texts take all the width between icon and children, which pushes the action or state to the
 * right edge.
 */
const Account = (props: { icon: number; title: string; text: string; children: ReactNode }) => (
  <View style={styles.account}>
    <Picture source={props.icon} />
    <View style={styles.texts}>
      <Text style={styles.title}>{props.title}</Text>
      <Text style={styles.text}>{props.text}</Text>
    </View>
    {props.children}
  </View>
);

/**
 * `title` is the short visible word and may occur twice on the page, as 关联 does for WeChat and
 * email. `name` becomes the label and says which account is meant.
 */
const Action = (props: { title: string; name: string; loading?: boolean; onPress: () => void }) => (
  <Button
    type={ButtonType.ghost}
    title={props.title}
    label={props.name}
    loading={props.loading}
    buttonStyle={styles.action}
    onPress={props.onPress}
  />
);

const { DIVISION_BACK_COLOR, TEXT_COLOR, WHITE_COLOR } = themeConstants;

/**
 * `flexGrow` lets the content fill the page even when it is shorter than the screen.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: WHITE_COLOR },
  content: { flexGrow: 1 },
  account: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginHorizontal: 15,
    paddingVertical: 20,
    borderBottomWidth: 1,
    borderBottomColor: DIVISION_BACK_COLOR,
  },
  texts: { flex: 1, gap: 3 },
  title: { fontSize: 16, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  text: { fontSize: 12, lineHeight: 18, color: palette.inkSoft },
  state: { fontSize: 14, lineHeight: 20, color: palette.inkSoft },
  email: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  action: { width: 66 },
});
