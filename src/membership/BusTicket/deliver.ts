/*
 * Picks what follows a payment from the checkout's parameters, makes the requests for it and
 * returns the navigation as a function, which the caller runs only if the member is still on the
 * page. The first case that matches wins.
 */
import { KMNativeBridge } from '../../platform/KMNativeBridge';
import type { Navigation, ParamsOf } from '../../shell/navigation';
import type { BusTicketParams } from '../../shell/routeParams';
import { send, store } from '../../shell/store';
import { composeZTC, fetchZhimaVerification, storeBizNO } from '../../store/actions/profileActions';
import { fetchRecruitDetail } from '../../store/actions/recruitActions';
import { bodyOf } from '../../store/request';
import { yuan } from '../money';
import { APPLIED } from '../throughTrain';
import { tellFailure } from './tellFailure';

/** Leaves the checkout for the next page. */
type Leave = (navigation: Navigation) => void;

/**
 * Pushes, so the checkout stays below the result page, whereas the last case of `deliver` replaces
 * it.
 */
const above =
  (result: Omit<ParamsOf<'PaymentResult'>, 'successful'>): Leave =>
  (navigation) =>
    navigation.push('PaymentResult', { successful: true, ...result });

/**
 * Does what has to follow a payment. Returns how to continue, or nothing if that failed and can be tried again.
 */
export async function deliver(params: BusTicketParams, paid: number): Promise<Leave | undefined> {
  const price = yuan(paid);
  const { zhima, recruitId } = params;

  if (params.params) {
    const { error } = await send(composeZTC(params.params));
    if (!error) return above({ ...APPLIED, n: 3 });
    return tellFailure(error);
  }
  // If a `bizNO` is already stored, the cases below decide.
  if (zhima && !store.getState().Profile.bizNO) {
    const result = await send(fetchZhimaVerification({ ...zhima, use_credit: true }));
    const check = bodyOf(result)?.data;
    // Without this address there is nothing to open, so the step counts as failed even if the
    // request reported no error.
    if (!check?.certify_url) return tellFailure(result.error);
    return (navigation) => {
      // Not stored if the member leaves during the request, because this function isn't run then.
      send(storeBizNO(check.biz_no));
      // Also closes the instructions below the checkout.
      navigation.pop(2);
      KMNativeBridge.pushToWebView(check.certify_url);
    };
  }
  if (params.recruitPage && recruitId) {
    // The result isn't looked at, so a failure here doesn't hold back the result page.
    await send(fetchRecruitDetail(recruitId, true));
    return above({ successText: '支付成功', price, n: 2 });
  }
  if (params.eventPage) {
    return above({
      successText: '报名成功',
      description: '活动报名成功！感谢您的参与，请按时参加活动哦',
      n: 3,
    });
  }
  return (navigation) =>
    navigation.replace('PaymentResult', { successful: true, successText: '支付成功', price, n: 1 });
}
