/*
 * Lists links to the other settings pages and holds the two ways to leave: signing out and asking
 * for the account's removal. Both ask for confirmation in a dialog first. The phone number and the
 * state of the removal request are read from the profile in the store, so the page follows when
 * that profile changes.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { alert } from '../platform/dialogs';
import { settings } from '../settings';
import { getCurrentVersion } from '../shell/commonUtils';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { RouteName, ScreenProps } from '../shell/navigation';
import { useAppSelector, useSend } from '../shell/store';
import { requestAccountRemoval } from '../store/actions/profileActions';
import { bodyOf } from '../store/request';
import { palette, themeConstants } from '../theme';
import { useBusy } from '../ui/forms/useBusy';
import { MenuCell } from '../ui/MenuCell';
import { RoundButton } from '../ui/RoundButton';
import { DetailV2Switch } from './DetailV2Switch';
import { logout } from './logout';

/** Settings of the account and the app, and the sign-out. */
export default function Setting({ navigation }: ScreenProps<'Setting'>) {
  const send = useSend();
  const phone = useAppSelector((state) => state.Profile.profile?.phone);
  // Decides which of the two buttons stands at the end of the page.
  const leaving = useAppSelector((state) => state.Profile.profile?.pending_removal_request);
  // Only run is taken. The request starts from a dialog, so there is no button here that could
  // show it as busy.
  const [, run] = useBusy();
  // Returns a handler and doesn't navigate itself. to('BlockList') can therefore be written
  // directly in onPress without opening the page while this one is being drawn.
  const to = (route: RouteName) => () => navigation.navigate(route);

  // The cancel button has no handler, so choosing it only closes the dialog.
  const askToLogOut = () =>
    alert(null, '是否要退出登录', [
      { text: '取消', style: 'cancel' },
      {
        text: '退出登录',
        onPress() {
          // logout isn't a hook, so it gets send as an argument. Nothing here waits for a result
          // before the Signup page opens.
          logout(send);
          navigation.navigate('Signup');
        },
      },
    ]);

  // Sends a request for removal only after the destructive choice. The text names the WeChat
  // contact from the settings, so it follows when that setting changes.
  const askForRemoval = () =>
    alert(
      '真的要走吗~_~',
      `为什么要申请注销？如果感觉KinmoraApp用的不顺手可以联系客服申请人工服务哦（wx:${settings.customerService.wechat})。 如果注销的话数据就无法恢复呢~`,
      [
        { text: '取消', style: 'cancel' },
        {
          text: '申请注销',
          style: 'destructive',
          onPress: () =>
            run(async () => {
              const body = bodyOf(await send(requestAccountRemoval()));
              // The message is the server's own text. Without a body or without info, nothing is
              // shown.
              if (body?.info) DropDownHolder.showSuccess('', body.info);
            }),
        },
      ],
    );

  // Each inner View is a group of cells, set apart from the next by the gap of 10. Once a removal
  // has been requested, the last button has no press handler and only states the fact.
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <View>
        <MenuCell title="绑定手机" hint={phone} onPress={to('ResetPhone')} />
        <MenuCell title="修改密码" onPress={to('ResetPassword')} />
      </View>
      <View>
        <MenuCell title="提示设置" onPress={to('ReminderSetting')} />
        <MenuCell title="我的黑名单" onPress={to('BlockList')} />
        <MenuCell title="关于Kinmora" hint={`当前版本${getCurrentVersion()}`} onPress={to('AboutKinmora')} />
      </View>
      <View>
        <DetailV2Switch navigation={navigation} />
        <MenuCell title="缓存管理" onPress={to('CacheManagement')} />
        <MenuCell title="CDN 自测 / 日志" hint="供排查" onPress={to('DetailV2Lab')} />
      </View>
      <RoundButton
        title="退出登录"
        buttonStyle={styles.wide}
        titleStyle={styles.logout}
        onPress={askToLogOut}
      />
      {leaving ? (
        <RoundButton title="已提交注销申请" buttonStyle={styles.wide} titleStyle={styles.submitted} />
      ) : (
        <RoundButton
          title="申请注销"
          buttonStyle={styles.wide}
          titleStyle={styles.remove}
          onPress={askForRemoval}
        />
      )}
    </ScrollView>
  );
}

/**
 * A radius of 0 turns the round buttons into flat rows that match the cells above them.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.DIVISION_BACK_COLOR },
  content: { gap: 10, paddingTop: 10, paddingBottom: 40 },
  wide: { height: 50, borderRadius: 0, backgroundColor: themeConstants.WHITE_COLOR },
  logout: { fontSize: 15, fontWeight: 'bold', color: themeConstants.TEXT_COLOR },
  remove: { fontSize: 15, color: palette.destructive },
  submitted: { fontSize: 15, color: palette.caption },
});
