/*
 * Checks the texts and buttons of exchange cards for received and own messages, for requests and
 * answers, and for the three statuses. The helper `card` builds a message with just the fields
 * that `exchangeCard` reads.
 */
import type { KMMessage } from '../../store/records/message';
import type { CardStatus } from '../../store/types/imMessageTypes';
import { exchangeCard } from './exchangeCard';

const [pending, accepted, refused] = [0, 1, 2] as const;
/**
 * Direction 1 is a received message and 0 an own one. Type 8, the default, gives the WeChat texts
 * and 9 the phone texts.
 */
const card = (direction: 0 | 1, isAnswer: boolean, status: CardStatus, type: 8 | 9 = 8) =>
  exchangeCard(
    { direction, body: { type, text: '', status, isAnswer, account: 'lin' } } as KMMessage,
    '林知夏',
  );

test.each([
  ['a request waits for the member', card(1, false, pending), '******', 'decide', undefined],
  ['a request that was accepted', card(1, false, accepted), 'lin', 'use', undefined],
  ['a request that was refused', card(1, false, refused), '******', 'read', '已拒绝'],
  ['an answer', card(1, true, pending), 'lin', 'use', undefined],
  ['an own request waits', card(0, false, pending), 'lin', 'read', '等待对方确认'],
  ['an own request was accepted', card(0, false, accepted), 'lin', 'read', '对方已接受'],
  ['an own request was refused', card(0, false, refused), 'lin', 'read', '对方已拒绝'],
  ['an own answer', card(0, true, pending), 'lin', 'read', undefined],
])('%s', (_, view, account, foot, note) => {
  expect(view).toMatchObject({ account: `微信账号：${account}`, foot });
  // Checked separately, because some cards have no `note` key at all, which `toBe(undefined)`
  // accepts.
  expect(view.note).toBe(note);
});

test('the titles of a request and of an answer', () => {
  expect(card(1, false, pending, 9)).toMatchObject({
    title: '林知夏发起了互换手机号申请',
    hint: '点击「交换手机」，双方即可查看对方的手机号',
  });
  expect(card(0, true, pending)).toMatchObject({ title: '我接受了互换微信号申请', hint: undefined });
});
