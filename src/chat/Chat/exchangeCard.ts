import type { KMMessage } from '../../store/records/message';
import { EMMessageBodyType, EMMessageDirection, KMMessageBodyStatus } from '../../store/types/imMessageTypes';

const { KMMessageBodyStatusAccepted, KMMessageBodyStatusRefused } = KMMessageBodyStatus;

const phone = { label: '手机号', application: '互换手机号申请', exchange: '交换手机' };
const wechat = { label: '微信账号', application: '互换微信号申请', exchange: '交换微信' };

/** The texts and buttons of an exchange card. */
export interface ExchangeCardView {
  title: string;
  account: string;
  hint?: string;
  /** `decide` shows the buttons to accept and refuse, `use` the one to call or copy, `read` only a note. */
  foot: 'decide' | 'use' | 'read';
  /** The label of the button that accepts. */
  exchange: string;
  note?: string;
}

/** Returns the content of the card with which two members exchange their WeChat ids or phone numbers. */
export function exchangeCard({ direction, body }: KMMessage, contactName: string): ExchangeCardView {
  const received = direction === EMMessageDirection.EMMessageDirectionReceive;
  const { label, application, exchange } =
    body.type === EMMessageBodyType.KMMessageBodyTypePhone ? phone : wechat;
  const { status, isAnswer } = body;
  const accepted = status === KMMessageBodyStatusAccepted;
  const refused = status === KMMessageBodyStatusRefused;
  const open = !received || isAnswer || accepted;
  const who = received ? contactName : '我';
  const how = received ? `点击「${exchange}」` : '对方同意交换后';
  const card = {
    title: `${who}${isAnswer ? '接受了' : '发起了'}${application}`,
    account: `${label}：${open ? (body.account ?? '') : '******'}`,
    hint: isAnswer ? undefined : `${how}，双方即可查看对方的${label}`,
    exchange,
  };
  if (!received) {
    const waiting = isAnswer ? undefined : '等待对方确认';
    return { ...card, foot: 'read', note: accepted ? '对方已接受' : refused ? '对方已拒绝' : waiting };
  }
  if (open) return { ...card, foot: 'use' };
  return refused ? { ...card, foot: 'read', note: '已拒绝' } : { ...card, foot: 'decide' };
}
