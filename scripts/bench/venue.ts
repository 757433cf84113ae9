/*
 * Finds the longest task that blocks the page of the AI host's venue, first at rest and then while
 * a reply arrives. Service and benchmark share one process, so the benchmark reaches into the
 * service's `world` and sends the pieces of the reply itself. The order matters: the page loads at
 * full speed, is then slowed and measured at rest, and only after that is a message sent, which
 * opens the reply that the pieces go into.
 */
import type { Page } from '@playwright/test';
import { agent } from '../../service/agent/agent';
import { conversation } from '../../service/agent/conversations';
import type { Bench } from './main';
import { onStage } from './stage';
import type { Row } from './table';
import { longestTask } from './trace';

const PIECES = 400;
const SLOWER = 4;
const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));

/**
 * Drags the reply sheet up by its top edge. With the top at 500, the mouse goes down at 512 and is
 * released at 260. The 8 steps give the page moves in between, as a finger would.
 */
async function pullUp(page: Page) {
  const { x = 0, y = 0 } = (await page.getByTestId('agent-reply-sheet').boundingBox()) ?? {};
  await page.mouse.move(x + 100, y + 12);
  await page.mouse.down();
  await page.mouse.move(x + 100, y - 240, { steps: 8 });
  await page.mouse.up();
}

/** Measures how busy the page is while the host's reply arrives in small pieces, and while nothing happens. */
export const venue = (bench: Bench): Promise<Row[]> =>
  onStage(bench, async ({ origin, browser, phone, service: { world } }) => {
    const me = world.member('chen-muye');
    const { pace } = agent(world);
    const page = await (await phone()).newPage();
    await page.goto(`${origin}/?as=${me.phone}&open=AgentTerminal`);
    await page.getByText(/ · 对你说$/).waitFor();
    await page.waitForLoadState('networkidle');
    const slow = await page.context().newCDPSession(page);
    await slow.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
    const resting = await longestTask(browser, page, () => pause(5000));

    // Delays the service's own reply, so that the benchmark can send a longer one in its place.
    Object.assign(pace, { step: 1, piece: 600_000 });
    await page.getByRole('textbox', { name: '日咖夜酒消息输入框' }).fill('你好');
    await page.getByRole('button', { name: '发送消息' }).click();
    const own = conversation(world, me, 'cafe_host');
    // The message reaches the service some time after the click. Until `busy` is set, there is no
    // reply to add pieces to.
    while (!own.busy) await pause(20);
    await pause(500);
    own.busy.chunk('听我说。');
    await page.getByText('听我说。').waitFor();
    await pullUp(page);
    // Keeps the movement of the sheet out of the trace that starts next.
    await pause(1000);
    // With at least 15 ms after each of the 400 pieces, this takes 6 seconds or more. Waiting for
    // the last piece to appear keeps its drawing inside the trace.
    const speaking = await longestTask(browser, page, async () => {
      for (let piece = 1; piece <= PIECES; piece++) {
        own.busy?.chunk(`第 ${piece} 段。`);
        await pause(15);
      }
      await page.getByText(`第 ${PIECES} 段。`).waitFor();
    });
    const slowly = `at a ${SLOWER}th of the processor's speed`;
    return [
      {
        what: `Longest task while a reply comes in ${PIECES} pieces, ${slowly}`,
        value: speaking,
        unit: 'ms',
        limit: 50,
      },
      { what: `Longest task in 5 seconds at rest, ${slowly}`, value: resting, unit: 'ms', limit: 16 },
    ];
  });
