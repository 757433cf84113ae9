import { useRef, useState } from 'react';
import { alert } from '../../platform/dialogs';
import { events } from '../../platform/events';
import { KMNativeBridge } from '../../platform/KMNativeBridge';
import { onOpenedByAddress, openURL } from '../../platform/links';
import type { Answer } from '../../shell/ask';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { Navigation } from '../../shell/navigation';
import type { BusTicketParams } from '../../shell/routeParams';
import { useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { fetchProfileData, fuqianRequest, verifyFuqian } from '../../store/actions/profileActions';
import { failureOf } from '../../store/failure';
import type { OrderBody } from '../../store/records/payment';
import { bodyOf } from '../../store/request';
import { yuan } from '../money';
import { CHANNELS } from './channels';
import { deliver } from './deliver';
import { type OpenOrder, openOrders } from './openOrders';
import { createOrder, type Signal, type Stage } from './order';
import { tellFailure } from './tellFailure';

/** What the member wants to buy, with the amount that the page shows for it. */
export interface Choice {
  body: OrderBody;
  /** In fen, hundredths of a yuan. */
  amount: number;
  /** Loads the amount again. */
  refresh: () => Promise<void>;
}

interface Ordered extends OpenOrder {
  /** Closes the payment page. */
  close?: () => void;
}

/**
 * The order of a checkout: creates it, opens the payment page, checks the payment when the member returns, and
 * delivers.
 */
export function useOrder(navigation: Navigation, params: BusTicketParams, choice: Choice | undefined) {
  const send = useSend();
  const isApplication = !!(params.params ?? params.zhima);
  const [stage, setStage] = useState<Stage>('choosing');
  const wanted = useRef(choice);
  wanted.current = choice;
  /** The unpaid orders, the latest first. The payment page of an earlier one may still be open, and be used. */
  const orders = useRef<Ordered[]>([]);
  /** Whether the service has said if the latest order is paid. */
  const settled = useRef(true);
  const left = useRef(false);

  function remember(latest: Ordered[]) {
    orders.current = latest;
    // Paid days on the through-train aren't stored here: before selling any, the page counts the member's
    // tickets.
    if (!params.params) openOrders.write(params.product_name, latest);
  }

  async function order(): Promise<Signal> {
    const chosen = wanted.current;
    if (!chosen) return 'failed';
    const { amount, body, refresh } = chosen;
    const result = await send(fuqianRequest({ ...body, total_cost: amount }));
    const { fu_no: number, url: page } = bodyOf(result) ?? {};
    if (!number || !page) {
      tellFailure(result.error);
      // The price may have changed, or the coupon may be used up. The member decides again.
      if (failureOf(result.error) === 'refused') await refresh();
      return 'failed';
    }
    remember([{ number, page, amount, quantity: body.quantity, at: Date.now() }, ...orders.current]);
    settled.current = false;
    return 'done';
  }

  async function openPage() {
    const [latest] = orders.current;
    if (!left.current && latest) latest.close = await openPayment(latest.page);
    return undefined;
  }

  async function check(): Promise<Signal> {
    let paid: Ordered | undefined;
    for (const order of orders.current) {
      // False for days on the through-train, which the store then adds to the member's tickets.
      const result = await send(verifyFuqian(order.number, order.quantity, !params.params));
      const state = bodyOf(result)?.data?.aasm_state;
      if (isUnknown(result.error)) remember(orders.current.filter((one) => one !== order));
      else if (!state) {
        tellFailure(result.error);
        return 'failed';
      }
      if (state === 'accepted') paid = order;
      if (paid) break;
    }
    settled.current = true;
    if (!paid) return 'unpaid';
    // Closes the payment pages, because the order may have been paid in another window.
    for (const { close } of orders.current) close?.();
    remember([]);
    orders.current = [paid];
    if (params.vipPage) send(fetchProfileData(undefined, params.fromMyIdea));
    params.onPaid?.();
    return 'paid';
  }

  const paidAmount = () => orders.current[0]?.amount ?? 0;

  async function finish(): Promise<Signal> {
    // Who has left the page may have given up what should follow, such as an application.
    const done = left.current && isApplication ? undefined : await deliver(params, paidAmount());
    if (left.current) {
      const applied = done && params.params ? '，直通车申请已经提交' : '';
      DropDownHolder.showSuccess('', `付款成功：￥${yuan(paidAmount())}${applied}`);
    } else done?.(navigation);
    return done ? 'done' : 'failed';
  }

  async function tellPaid() {
    DropDownHolder.showInfo('', `上一笔订单已经付款成功：￥${yuan(paidAmount())}`);
    orders.current = [];
    return undefined;
  }

  async function showRefusal() {
    const description = '购买失败，请重新下单';
    if (!left.current) {
      navigation.replace('PaymentResult', { successful: false, successText: '支付失败', description, n: 1 });
    }
    return undefined;
  }

  const [signal] = useState(() =>
    createOrder({ order, openPage, check, deliver: finish, tellPaid, showRefusal }, setStage),
  );

  const recalled = useRef<Promise<void>>(undefined);

  useOnce(() => {
    // Checkouts in other tabs receive these events too. There they count when the member returns to that
    // checkout.
    let missed: Signal | undefined;
    const hear = (heard: Signal) => {
      missed = navigation.isFocused() ? undefined : heard;
      if (!missed) signal(heard);
    };
    const ends = [
      events.on('EMFUURL', () => hear('return')),
      onOpenedByAddress((here) => hear(here ? 'return' : 'news')),
      navigation.addListener('focus', () => missed && hear(missed)),
    ];
    left.current = false;
    recalled.current = openOrders.read(params.product_name).then((earlier) => {
      orders.current = earlier;
      if (earlier.length) signal('earlier');
    });
    return () => {
      left.current = true;
      // If the last order was paid after all, the membership has begun.
      if (params.vipPage && !settled.current) send(fetchProfileData());
      for (const end of ends) end();
    };
  });

  const pay = async () => {
    await recalled.current;
    return signal('pay');
  };
  return { stage, pay };
}

/** A 404 means that the service doesn't know the order, so it can't be paid. */
const isUnknown = (error?: unknown) => (error as Partial<Answer<object>> | undefined)?.status === 404;

/** Opens a web page inside the app, and any other address in the payment service's app. */
async function openPayment(address: string): Promise<(() => void) | undefined> {
  if (address.startsWith('http')) return KMNativeBridge.pushToWebView(address);
  try {
    await openURL(address);
  } catch {
    const title = CHANNELS.find(([, { scheme }]) => address.startsWith(scheme))?.[1].title;
    if (title) alert('提示', `本手机没有安装${title}客户端`, [{ text: '确定' }], { cancelable: false });
  }
}
