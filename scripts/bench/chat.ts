import type { Page } from '@playwright/test';
import { chats } from '../../service/chats';
import type { KMMessage } from '../../src/store/records/message';
import type { Bench } from './main';
import { onStage, tap } from './stage';
import { median, type Row } from './table';
import { longestTask } from './trace';

const HISTORY = 10_000;
const BURST = 200;
const ROUNDS = 9;

/** A chat of 10,000 messages: writing, reading back, and typing while messages arrive. */
export const chat = (bench: Bench): Promise<Row[]> =>
  onStage(bench, async ({ service: { world }, origin, browser, phone }) => {
    const [me, contact] = [world.member('su-he'), world.member('chen-muye')];
    const all = chats(world);
    const [own, other] = [all.chatId(me), all.chatId(contact)];
    const page = await (await phone()).newPage();
    const receiverInfo = JSON.stringify({ receiverId: other, receiverNickName: contact.name });
    const query = new URLSearchParams({ as: me.phone, open: 'Chat', contactId: other, receiverInfo });
    const field = page.getByRole('textbox');
    await page.goto(`${origin}/?${query}`);
    await field.waitFor();
    await fill(page, own, other);
    await page.reload();
    await page.getByText(`第 ${HISTORY} 句`).waitFor();

    const times: number[] = [];
    for (let round = 1; round <= ROUNDS; round++) {
      await field.fill(`新的第 ${round} 句`);
      times.push(await tap(page.getByRole('button', { name: '发送' }), `新的第 ${round} 句`));
    }

    const typing = await longestTask(browser, page, async () => {
      for (let count = 1; count <= BURST; count++) {
        const text = `来信 ${count}`;
        all.take(contact, { messageId: text, to: own, timestamp: Date.now(), text, ext: {} });
      }
      await field.pressSequentially('一边打字一边收信', { delay: 60 });
      await page.getByText(`来信 ${BURST}`, { exact: true }).waitFor();
    });

    const session = await page.context().newCDPSession(page);
    const back = await longestTask(browser, page, () =>
      session.send('Input.synthesizeScrollGesture', {
        x: 200,
        y: 400,
        yDistance: 60_000,
        speed: 10_000,
        gestureSourceType: 'mouse',
      }),
    );
    const mounted = await page.getByRole('group').count();
    return [
      { what: 'From the tap to the own message', value: median(times), unit: 'ms', limit: 100 },
      { what: `Longest task while ${BURST} messages arrive`, value: typing, unit: 'ms', limit: 50 },
      { what: 'Longest task while reading back in 10,000', value: back, unit: 'ms', limit: 50 },
      { what: 'Messages mounted of 10,000', value: mounted, unit: 'rows', limit: 200 },
    ];
  });

/** Puts a long history into the app's own store: the service would need minutes for it. */
async function fill(page: Page, own: string, other: string) {
  const hour = 3_600_000;
  const start = Date.now() - HISTORY * hour;
  const rows = Array.from({ length: HISTORY }, (_, index) => {
    const sent = index % 3 === 0;
    const [from, to] = sent ? [own, other] : [other, own];
    const messageId = `old-${index}`;
    const text = `第 ${index + 1} 句${'，说得长一些'.repeat(index % 5)}`;
    const timestamp = start + index * hour + (index % 2);
    const message: KMMessage = {
      messageId,
      serverMessageId: messageId,
      conversationId: other,
      from,
      to,
      senderId: from,
      direction: sent ? 0 : 1,
      status: 2,
      isRead: true,
      timestamp,
      text,
      ext: {},
      body: { type: 1, text },
    };
    return { owner: own, contactId: other, messageId, serverMessageId: messageId, timestamp, message };
  });
  await page.evaluate(async (rows) => {
    const request = indexedDB.open('kinmora-chats');
    await new Promise((done) => request.addEventListener('success', done));
    const transaction = request.result.transaction('messages', 'readwrite');
    for (const row of rows) transaction.objectStore('messages').put(row);
    await new Promise((done) => transaction.addEventListener('complete', done));
    request.result.close();
  }, rows);
}
