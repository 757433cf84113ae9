/*
 * Shows whether the system allows notifications and how the member is reminded of speed contacts.
 * The system's answer comes from the native bridge and is kept in this component, while the
 * reminder settings come from the server through the store. The server also decides what a press
 * on the service account cell does: open the SocialBind page, show the QR code or nothing.
 */
import { useEffect, useState } from 'react';
import { AppState, ScrollView, StyleSheet, Text } from 'react-native';
import { KMNativeBridge } from '../platform/KMNativeBridge';
import type { ScreenProps } from '../shell/navigation';
import { useAppSelector, useSend } from '../shell/store';
import { useOnce } from '../shell/useOnce';
import { fetchNotySetting } from '../store/actions/profileActions';
import { palette, themeConstants } from '../theme';
import { LoadingErrorView } from '../ui/LoadingErrorView';
import { MenuCell } from '../ui/MenuCell';
import { ServiceAccountQRModal } from './ServiceAccountQRModal';

/** Settings for notifications, and for the channels that announce speed contacts. */
export default function ReminderSetting({ navigation }: ScreenProps<'ReminderSetting'>) {
  const send = useSend();
  const reminders = useAppSelector((state) => state.Profile.notySetting);
  const loading = useAppSelector((state) => state.Profile.notySettingLoading);
  const error = useAppSelector((state) => state.Profile.notySettingError);
  const phone = useAppSelector((state) => state.Profile.profile?.phone);
  const allowed = useNotificationsAllowed();
  const [codeShown, setCodeShown] = useState(false);

  // Used for the first load and again by the retry button of LoadingErrorView.
  const load = () => send(fetchNotySetting());
  useOnce(load);

  // Until the settings have arrived, both values are undefined, so the cell has neither a hint nor
  // a press handler.
  const { text, redirect } = reminders?.wechat_notification ?? {};
  // Only the presence of the key counts, not its value: a redirect of { check_social_bind: null }
  // leads to SocialBind too. The test of redirect must come first, because Object.hasOwn throws on
  // undefined.
  const leads = (key: string) => !!redirect && Object.hasOwn(redirect, key);
  function setUpWechat() {
    // If both keys are present, SocialBind wins. With neither of them, a press has no effect.
    if (leads('check_social_bind')) navigation.navigate('SocialBind');
    else if (leads('check_wechat_account_bind')) setCodeShown(true);
  }

  return (
    <LoadingErrorView loading={loading} error={error} loaded={!!reminders} onRetry={load}>
      <ScrollView style={styles.page}>
        <MenuCell
          title="接收推送"
          hint={allowed ? '已经开启' : '去开启'}
          highlighted={!allowed}
          onPress={KMNativeBridge.goToAppSystemSetting}
        />
        <Text style={styles.note}>
          {'如果您要关闭或者开启Kinmora的消息通知，请直接点击上方箭头>进入设置页面'}
        </Text>
        <Text role="heading" aria-level={2} style={styles.heading}>
          极速联系提醒方式
        </Text>
        <MenuCell title="APP推送(默认)" hint={allowed ? '已经开启' : '未开启'} />
        <MenuCell title="短信提示(默认)" hint={phone} />
        <MenuCell title="服务号提醒" hint={text} onPress={redirect ? setUpWechat : undefined} />
      </ScrollView>
      <ServiceAccountQRModal visible={codeShown} onClose={() => setCodeShown(false)} />
    </LoadingErrorView>
  );
}

/** Checks again whenever the app comes to the front: the member may have been in the system's settings. */
function useNotificationsAllowed() {
  // Starts as false, so the page offers to turn notifications on until the bridge has answered.
  const [allowed, setAllowed] = useState(false);
  useEffect(() => {
    const ask = () => KMNativeBridge.getCurrentNotificationState(setAllowed);
    // The listener reports only later changes, so the state at the opening of the page has to be
    // asked for here.
    ask();
    // The event comes for every change of the app's state, also on the way to the background. ask
    // ignores which one it was.
    const subscription = AppState.addEventListener('change', ask);
    return () => subscription.remove();
  }, []);
  return allowed;
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.DIVISION_BACK_COLOR, paddingTop: 10 },
  note: { marginTop: 8, marginHorizontal: 15, fontSize: 12, lineHeight: 18, color: palette.caption },
  heading: {
    marginTop: 20,
    marginBottom: 8,
    marginHorizontal: 15,
    fontSize: 13,
    lineHeight: 18,
    color: palette.inkSoft,
  },
});
