/*
 * Describes the request bodies for purchases, applications, missions and rewards, built from the
 * helpers in `shapes`; routes hand a form to `withBody` and read the result as `body`.
 */
import type { OrderBody, ThroughTrainApplication } from '../../src/store/records/payment';
import { choice, flag, form, id, line, list, number, optional, text } from '../shapes';

export const orderForm = form<OrderBody>({
  product: line,
  channel: choice('alipay_wap', 'wx_wap'),
  quantity: number,
  coupon_id: optional(number),
  total_cost: optional(number),
});

export const trainForm = form<ThroughTrainApplication>({
  deliver_dates: list(line),
  description: text,
  idea_id: optional(number),
  video: optional(line),
});

export const topCardForm = form({ direct_contact: flag });
export const missionForm = form({ image: line });
export const couponForm = form({ code: line, product_name: line });
export const rewardForm = form({ reward_id: id });
