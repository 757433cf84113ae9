/*
 * Shows a floating button that asks for the member's standing on each tap, then opens either the
 * choice of what to compose or a request to verify first. `asking` holds only whether that request
 * is visible.
 */
import { useState } from 'react';
import type { Navigation } from '../../shell/navigation';
import { ownStanding } from '../../shell/ownStanding';
import { FloatingTextButton } from '../../ui/bars/FloatingTextButton';
import { useBusy } from '../../ui/forms/useBusy';
import { VerificationRequiredModal } from '../../ui/layers/VerificationRequiredModal';

/** Publishes a project. A member needs a verified real name for it. */
export function PublishButton({ navigation }: { navigation: Navigation }) {
  const [asking, setAsking] = useState(false);
  const [, run] = useBusy();

  async function publish() {
    const me = await ownStanding('zhima_verified');
    // No standing means no decision: neither the page nor the request opens.
    if (!me) return;
    if (me.zhima_verified) navigation.navigate('SelectComposeType', { type: 'idea' });
    else setAsking(true);
  }

  return (
    <>
      <FloatingTextButton title="+发布" onPress={() => run(publish)} />
      <VerificationRequiredModal
        visible={asking}
        title="您还没有实名认证哦"
        description="认证会员才可以发布项目，为保证项目真实性，请先完成必要的实名信用认证吧！"
        onClose={() => setAsking(false)}
        onConfirm={() => {
          // Closes the request before leaving, so that it isn't still open when the member comes
          // back.
          setAsking(false);
          navigation.navigate('VerificationList');
        }}
      />
    </>
  );
}
