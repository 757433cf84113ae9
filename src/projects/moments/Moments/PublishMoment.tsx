/*
 * Decides what happens when the member presses the publish button. The gate from the store is
 * either empty, which leads straight to the choice of type, or names a condition. Verification and
 * membership have their own dialogs, and other conditions become an alert, with a link if there is
 * a redirect. Both dialogs share the state lacking, so at most one is visible.
 */
import { useState } from 'react';
import { alert } from '../../../platform/dialogs';
import { NotificationHandler } from '../../../shell/NotificationHandler';
import type { Navigation } from '../../../shell/navigation';
import { ownStanding } from '../../../shell/ownStanding';
import { useAppSelector } from '../../../shell/store';
import { FloatingTextButton } from '../../../ui/bars/FloatingTextButton';
import { useBusy } from '../../../ui/forms/useBusy';
import { VerificationRequiredModal } from '../../../ui/layers/VerificationRequiredModal';
import { VipRequiredModal } from '../../../ui/layers/VipRequiredModal';

/** Opens the menu of what to write, or says what the member needs for it. */
export function PublishMoment({ navigation }: { navigation: Navigation }) {
  const gate = useAppSelector(({ Moment }) => Moment.create_moment_alert);
  const [lacking, setLacking] = useState<'verification' | 'membership'>();
  const [, run] = useBusy();
  const close = () => setLacking(undefined);

  // The order of the tests matters: the two known actions are handled before redirect is looked
  // at, so they open their dialogs even if the gate carries a redirect.
  async function publish() {
    const choose = () => navigation.push('SelectComposeType', { type: 'moment' });
    if (!gate) return choose();
    // action has two roles: verify_page and vip_page select a dialog, while any other value serves
    // as the label of the alert's second button.
    const { title, action, redirect } = gate;
    // The member may have been verified since the feed was loaded.
    if (action === 'verify_page')
      return (await ownStanding('zhima_verified'))?.zhima_verified ? choose() : setLacking('verification');
    if (action === 'vip_page') return setLacking('membership');
    if (!redirect) return alert(null, title, [{ text: '知道了' }]);
    // Built as a function because the redirect may be followed only when the member presses that
    // button.
    const follow = () =>
      NotificationHandler.handleNotification({ redirect, navigator: navigation, currentRoute: 'Home' });
    alert(null, title, [
      { text: '取消', style: 'cancel' },
      { text: action, onPress: follow },
    ]);
  }

  return (
    <>
      <FloatingTextButton title="+发布" onPress={() => run(publish)} />
      <VerificationRequiredModal
        visible={lacking === 'verification'}
        title="您还没有实名认证哦"
        description="认证会员才可以发布动态，请先认证实名吧！"
        onClose={close}
        onConfirm={() => {
          // The dialog is closed before navigating, so it is not still open when the member comes
          // back.
          close();
          navigation.navigate('VerificationList');
        }}
      />
      <VipRequiredModal
        visible={lacking === 'membership'}
        title="开通会员可以发布更多动态"
        description={gate?.title}
        onClose={close}
        onConfirm={() => {
          close();
          navigation.navigate('Elite', {});
        }}
      />
    </>
  );
}
