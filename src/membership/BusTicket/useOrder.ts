import { useRef, useState } from 'react';
import { alert } from '../../platform/dialogs';
import { events } from '../../platform/events';
import { KMNativeBridge } from '../../platform/KMNativeBridge';
import { onOpenedByAddress, openURL } from '../../platform/links';
import type { Navigation } from '../../shell/navigation';
import type { BusTicketParams } from '../../shell/routeParams';
import { useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { changeEventStatus } from '../../store/actions/eventActions';
import { fetchProfileData, fuqianRequest, verifyFuqian } from '../../store/actions/profileActions';
import type { OrderBody } from '../../store/records/payment';
import { bodyOf } from '../../store/request';
import { deliver } from './deliver';
import { createOrder, type Signal, type Stage } from './order';

/** What the member has put together, with the sum that the page shows for it. */
export interface Choice {
  body: OrderBody;
  /** In fen. */
  amount: number;
}

interface Ordered extends Choice {
  number: string;
  page: string;
  /** The service has said whether it is paid. */
  known?: boolean;
}

/** The order of one checkout: made, paid on an outside page, checked when the member is back, and followed up. */
export function useOrder(navigation: Navigation, params: BusTicketParams, choice: Choice | undefined) {
  const send = useSend();
  const [stage, setStage] = useState<Stage>('choosing');
  const wanted = useRef(choice);
  wanted.current = choice;
  const ordered = useRef<Ordered>(undefined);
  const left = useRef(false);

  async function order(): Promise<Signal> {
    const chosen = wanted.current;
    if (!chosen) return 'failed';
    const answer = bodyOf(await send(fuqianRequest(chosen.body)));
    if (!answer?.fu_no || !answer.url) return 'failed';
    ordered.current = { ...chosen, number: answer.fu_no, page: answer.url };
    return 'done';
  }

  async function openPage() {
    if (!left.current && ordered.current) await openPayment(ordered.current.page);
    return undefined;
  }

  async function check(): Promise<Signal> {
    if (!ordered.current) return 'failed';
    const { number, body } = ordered.current;
    // Only days of the through-train are tickets.
    const state = bodyOf(await send(verifyFuqian(number, body.quantity, !params.params)))?.data?.aasm_state;
    if (!state) return 'failed';
    ordered.current.known = true;
    if (state !== 'accepted') return 'unpaid';
    if (params.vipPage) send(fetchProfileData(undefined, params.fromMyIdea));
    if (params.eventPage) send(changeEventStatus());
    params.onPaid?.();
    return 'paid';
  }

  async function finish(): Promise<Signal> {
    if (left.current) return 'failed';
    const done = await deliver(params, ordered.current?.amount ?? 0);
    if (!done) return 'failed';
    if (!left.current) done(navigation);
    return 'done';
  }

  async function showRefusal() {
    const description = '购买失败，请重新下单';
    if (!left.current) {
      navigation.replace('PaymentResult', { successful: false, successText: '支付失败', description, n: 1 });
    }
    return undefined;
  }

  const [signal] = useState(() =>
    createOrder({ order, openPage, check, deliver: finish, showRefusal }, setStage),
  );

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
    return () => {
      left.current = true;
      // It may be paid all the same, and then the membership has begun.
      if (params.vipPage && ordered.current && !ordered.current.known) send(fetchProfileData());
      for (const end of ends) end();
    };
  });

  return { stage, pay: () => signal('pay') };
}

/** A web page opens inside the app, any other address in the app of the payment service. */
async function openPayment(address: string) {
  if (address.startsWith('http')) return KMNativeBridge.pushToWebView(address);
  try {
    await openURL(address);
  } catch {
    const name = address.startsWith('alipay') ? '支付宝' : address.startsWith('weixin') ? '微信' : undefined;
    if (name) alert('提示', `本手机没有安装${name}客户端`, [{ text: '确定' }], { cancelable: false });
  }
}
