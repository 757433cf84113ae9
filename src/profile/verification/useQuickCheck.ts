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
 * The quick check of the member's real name. An outside page asks the questions, and the result is requested
 * when the member returns. A paid check is started by the checkout, which saves its number in the store.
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
    // The result is already being requested, after an earlier return.
    if (!biz_no || verificationLoading) return;
    const { error } = await send(fetchZhimaVerificationCheck({ biz_no }));
    send(removeBizNO());
    number.current = undefined;
    // If no answer came, the member may still have passed.
    if (!error || (failureOf(error) !== 'refused' && (await isVerified()))) passed.current();
  }

  const isVerified = async () => bodyOf(await send(fetchVerificationList()))?.data?.zhima_name_verified;

  /** After a paid check that failed, the member can repeat it without paying again. */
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
