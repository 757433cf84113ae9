import { useRef, useState } from 'react';
import { events } from '../../platform/events';
import { KMNativeBridge } from '../../platform/KMNativeBridge';
import type { Navigation } from '../../shell/navigation';
import { store, useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import {
  fetchVerificationList,
  fetchZhimaVerification,
  fetchZhimaVerificationCheck,
  removeBizNO,
} from '../../store/actions/profileActions';
import { failureOf } from '../../store/failure';
import type { SpeedVerify } from '../../store/records/member';
import type { QuickCheckBody } from '../../store/records/verification';
import { bodyOf } from '../../store/request';

/**
 * The quick check of the real name: an outside page asks the member, and the result is asked for when the member
 * comes back from there. The checkout starts a paid one and leaves its number in the store.
 */
export function useQuickCheck(navigation: Navigation, given: SpeedVerify | undefined, onPassed: () => void) {
  const send = useSend();
  const [offer, setOffer] = useState(given);
  const number = useRef<string>(undefined);
  const passed = useRef(onPassed);
  passed.current = onPassed;

  async function start(body: QuickCheckBody) {
    const check = bodyOf(await send(fetchZhimaVerification(body)))?.data;
    if (!check) return;
    number.current = check.biz_no;
    if (check.certify_url) KMNativeBridge.pushToWebView(check.certify_url);
  }

  async function finish() {
    const { bizNO, verificationLoading } = store.getState().Profile;
    const biz_no = number.current ?? bizNO;
    // A second return while the first is being looked at has nothing to add.
    if (!biz_no || verificationLoading) return;
    const { error } = await send(fetchZhimaVerificationCheck({ biz_no }));
    send(removeBizNO());
    number.current = undefined;
    // Without an answer the check may have been passed all the same.
    if (!error || (failureOf(error) !== 'refused' && (await isVerified()))) passed.current();
  }

  const isVerified = async () => bodyOf(await send(fetchVerificationList()))?.data?.zhima_name_verified;

  /** A check that was paid for and not passed can be repeated without paying again. */
  async function renewOffer() {
    if (!store.getState().Profile.bizNO) return;
    const state = bodyOf(await send(fetchVerificationList()))?.data;
    if (state) setOffer(state.speed_verify);
  }

  useOnce(() => {
    const ends = [events.on('EMFUURL', () => void finish()), navigation.addListener('focus', renewOffer)];
    return () => {
      for (const end of ends) end();
    };
  });
  return { offer, start };
}
