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
import type { OrderBody } from '../../store/records/payment';
import { bodyOf } from '../../store/request';
import { yuan } from '../money';
import { deliver } from './deliver';
import { type OpenOrder, openOrders } from './openOrders';
import { createOrder, type Signal, type Stage } from './order';
import { tellFailure } from './tellFailure';

/** What the member has put together, with the sum that the page shows for it. */
export interface Choice {
  body: OrderBody;
  /** In fen. */
  amount: number;
  /** Asked before each order: nobody is charged another sum than the page has shown. */
  stillHolds: () => Promise<boolean>;
}

interface Ordered extends OpenOrder {
  /** Takes the payment page off the screen. */
  close?: () => void;
}

/** The order of one checkout: made, paid on an outside page, checked when the member is back, and followed up. */
export function useOrder(navigation: Navigation, params: BusTicketParams, choice: Choice | undefined) {
  const send = useSend();
  const [stage, setStage] = useState<Stage>('choosing');
  const wanted = useRef(choice);
  wanted.current = choice;
  /** The latest first: the page of an earlier one may still be open somewhere, and be paid. */
  const orders = useRef<Ordered[]>([]);
  /** The service has said whether the latest one is paid. */
  const known = useRef(true);
  const left = useRef(false);

  function remember(latest: Ordered[]) {
    orders.current = latest;
    // Days of the through-train that were paid meanwhile are counted before any are sold.
    if (!params.params) openOrders.write(params.product_name, latest);
  }

  async function order(): Promise<Signal> {
    const chosen = wanted.current;
    if (!chosen || !(await chosen.stillHolds())) return 'failed';
    const result = await send(fuqianRequest(chosen.body));
    const { fu_no: number, url: page } = bodyOf(result) ?? {};
    if (!number || !page) {
      tellFailure(result.error);
      return 'failed';
    }
    const { amount, body } = chosen;
    remember([{ number, page, amount, quantity: body.quantity, at: Date.now() }, ...orders.current]);
    known.current = false;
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
      // Only days of the through-train are tickets.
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
    known.current = true;
    if (!paid) return 'unpaid';
    // It may have been paid in another window.
    for (const { close } of orders.current) close?.();
    remember([]);
    orders.current = [paid];
    if (params.vipPage) send(fetchProfileData(undefined, params.fromMyIdea));
    params.onPaid?.();
    return 'paid';
  }

  async function finish(): Promise<Signal> {
    if (left.current) return 'failed';
    const done = await deliver(params, orders.current[0]?.amount ?? 0);
    if (!done) return 'failed';
    if (!left.current) done(navigation);
    return 'done';
  }

  async function tellPaid() {
    DropDownHolder.showInfo('', `上一笔订单已经付款成功：￥${yuan(orders.current[0]?.amount ?? 0)}`);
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
    // Checkouts in other tabs hear of a return too. It counts once the member sees this one again.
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
      // It may be paid all the same, and then the membership has begun.
      if (params.vipPage && !known.current) send(fetchProfileData());
      for (const end of ends) end();
    };
  });

  const pay = async () => {
    await recalled.current;
    return signal('pay');
  };
  return { stage, pay };
}

/** The service doesn't know the order, so nobody can pay it. */
const isUnknown = (error?: unknown) => (error as Partial<Answer<object>> | undefined)?.status === 404;

/** A web page opens inside the app, any other address in the app of the payment service. */
async function openPayment(address: string): Promise<(() => void) | undefined> {
  if (address.startsWith('http')) return KMNativeBridge.pushToWebView(address);
  try {
    await openURL(address);
  } catch {
    const name = address.startsWith('alipay') ? '支付宝' : address.startsWith('weixin') ? '微信' : undefined;
    if (name) alert('提示', `本手机没有安装${name}客户端`, [{ text: '确定' }], { cancelable: false });
  }
}
