/*
 * Measures a chat of 10,000 messages: their delivery, opening the chat, sending an own message,
 * typing during a burst, and scrolling. Messages are handed to the service's chats within this
 * process, while a browser page signed in as the receiver confirms them. So a page of that member
 * must be open before anything is delivered. All steps share one browser context, and the later
 * ones need the chat that the first deliveries filled.
 */
import type { Page } from '@playwright/test';
import { chats } from '../../service/chat/chats';
import type { Member } from '../../service/world';
import type { Bench } from './main';
import { scrollRows } from './scroll';
import { onStage, type Stage, tap } from './stage';
import { median, type Row } from './table';
import { longestTask } from './trace';

const ROUNDS = 7;
const BURST = 200;
const MINUTE = 60_000;

interface Letters {
  count: number;
  word?: string;
  /** Milliseconds between two messages. The last one is sent now. */
  apart?: number;
}

/** Sends messages and waits until the member's phone has confirmed all of them. Returns the time that took. */
async function deliver(
  { service: { world } }: Stage,
  from: Member,
  to: Member,
  { count, word = '句', apart = MINUTE }: Letters,
) {
  const all = chats(world);
  // The clock starts before the messages are handed over, and timestamps count back from it. With
  // 20 messages a minute apart, the first is 19 minutes old and the last is from now.
  const start = Date.now();
  for (let index = 1; index <= count; index++) {
    // The id is made of sender, word and index, so a second delivery from the same member needs
    // another `word`, or its ids would repeat.
    all.take(from, {
      messageId: `${from.slug} ${word} ${index}`,
      to: all.chatId(to),
      timestamp: start - (count - index) * apart,
      text: `第 ${index} ${word}`,
      ext: { senderNickName: from.name },
    });
  }
  // Has no time limit of its own: without a page that confirms the messages, this goes on asking
  // every 20 ms.
  while (all.isWaiting(to)) await new Promise((done) => setTimeout(done, 20));
  return Date.now() - start;
}

/** Opens the chat and waits for the last message but one. The list of chats shows the last one already. */
const openChat = (page: Page, contact: Member, count: number) =>
  tap(page.getByRole('button', { name: new RegExp(contact.name) }).first(), `第 ${count - 1} 句`);

const back = (page: Page) => page.getByRole('button', { name: '返回', exact: true }).click();

async function rounds(work: (round: number) => Promise<number>): Promise<number> {
  const times: number[] = [];
  for (let round = 0; round < ROUNDS; round++) times.push(await work(round));
  return median(times);
}

export const chat = (bench: Bench): Promise<Row[]> =>
  onStage(bench, async (stage) => {
    const { origin, browser, phone, service } = stage;
    const [me, short, long] = ['su-he', 'chen-muye', 'lin-zhixia'].map((slug) => service.world.member(slug));
    const context = await phone();
    const list = async () => {
      const page = await context.newPage();
      await page.goto(`${origin}/?as=${me!.phone}&open=Conversation`);
      await page.waitForLoadState('networkidle');
      return page;
    };
    const page = await list();
    await deliver(stage, short!, me!, { count: 20 });
    const arrival = await deliver(stage, long!, me!, { count: 10_000 });
    const few: number[] = [];
    // Both chats are opened in turn within each round, so a change in the machine's speed affects
    // both medians alike. The short chat's times are collected on the side in `few`.
    const many = await rounds(async () => {
      few.push(await openChat(page, short!, 20));
      await back(page);
      const time = await openChat(page, long!, 10_000);
      await back(page);
      return time;
    });
    await openChat(page, long!, 10_000);
    const own = await rounds(async (round) => {
      await page.getByRole('textbox', { name: '输入消息' }).fill(`我的第 ${round} 句`);
      // The round's number makes each text new. A repeated one would already be on the screen from
      // the round before.
      return tap(page.getByRole('button', { name: '发送' }), `我的第 ${round} 句`);
    });
    await page.close();

    const scrolling = await scrollRows(browser, {
      what: '10,000 messages',
      distance: 20_000,
      async open() {
        const page = await list();
        await openChat(page, long!, 10_000);
        return [page, page.getByRole('group')];
      },
    });
    const late = await list();
    await openChat(late, long!, 10_000);
    // The delivery starts without an await so that it overlaps with the typing, eight characters
    // 60 ms apart. Only then is it awaited, together with the last message of the burst.
    const typing = await longestTask(browser, late, async () => {
      const arrived = deliver(stage, long!, me!, { count: BURST, word: '封', apart: 1 });
      await late
        .getByRole('textbox', { name: '输入消息' })
        .pressSequentially('一边打字一边收信', { delay: 60 });
      await arrived;
      await late.getByText(`第 ${BURST} 封`).waitFor();
    });
    return [
      { what: '10,000 messages arrive, are stored and confirmed', value: arrival, unit: 'ms' },
      {
        what: 'Opening a chat of 10,000 messages; beside one of 20',
        value: many,
        unit: 'ms',
        beside: median(few),
        ratioLimit: 1.25,
      },
      { what: 'Own message on the screen', value: own, unit: 'ms', limit: 100 },
      {
        what: `Longest task while ${BURST} messages arrive and the member types, on the processor`,
        value: typing,
        unit: 'ms',
        limit: 50,
      },
      ...scrolling,
    ];
  });
