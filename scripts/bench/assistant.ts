import type { Page } from '@playwright/test';
import type { Bench } from './main';
import { onStage } from './stage';
import { median, type Row } from './table';

const ROUNDS = 3;
const SLOWER = 4;
const HANDLE = /^向右拖动或点击打开AI/;
const VENUE = '进入智能终端';
/** A text that occurs only in the assistant's code. */
const OWN_WORDS = 'drawer-close-arrow';

/**
 * Drags the panel's handle for three seconds. Returns the number of frames per second in which the panel moved.
 */
async function dragged(page: Page): Promise<number> {
  const handle = page.getByRole('button', { name: HANDLE });
  await handle.waitFor();
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  return handle.evaluate(async (element) => {
    const { y: clientY } = element.getBoundingClientRect();
    const finger = { bubbles: true, cancelable: true, buttons: 1, clientX: 20, clientY };
    element.dispatchEvent(new MouseEvent('mousedown', finger));
    const start = performance.now();
    let time = 0;
    let moves = 0;
    let last = 0;
    do {
      const clientX = 20 + time / 10;
      element.dispatchEvent(new MouseEvent('mousemove', { ...finger, clientX }));
      await new Promise(requestAnimationFrame);
      const { x } = element.getBoundingClientRect();
      if (x !== last) moves += 1;
      last = x;
      time = performance.now() - start;
    } while (time < 3000);
    element.dispatchEvent(new MouseEvent('mouseup', { ...finger, buttons: 0 }));
    return (moves / time) * 1000;
  });
}

/**
 * Returns how many KiB of the assistant's code are loaded at the start. `entry` is the button that leads to the
 * AI.
 */
async function codeFor(page: Page, address: string, entry: string | RegExp): Promise<number> {
  const scripts: Promise<string>[] = [];
  page.on('response', (response) => {
    if (response.request().resourceType() === 'script') scripts.push(response.text());
  });
  await page.goto(address);
  await page.getByRole('button', { name: entry }).waitFor();
  await page.waitForLoadState('networkidle');
  const own = (await Promise.all(scripts)).filter((text) => text.includes(OWN_WORDS));
  return own.join('').length / 1024;
}

/**
 * Measures how smoothly the panel follows a finger, and how much of its code members without the assistant
 * load.
 */
export const assistant = (bench: Bench): Promise<Row[]> =>
  onStage(bench, async ({ origin, phone, service: { world } }) => {
    const home = (slug: string) => `${origin}/?as=${world.member(slug).phone}&open=Home`;
    const rounds: number[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      const page = await (await phone()).newPage();
      await page.goto(home('he-jingchuan'));
      await page.waitForLoadState('networkidle');
      rounds.push(await dragged(page));
      await page.context().close();
    }
    const other = await (await phone()).newPage();
    return [
      {
        what: `Panel under the finger, at a ${SLOWER}th of the processor's speed`,
        value: median(rounds),
        unit: 'fps',
        limit: 50,
      },
      {
        what: 'Its code at the start of a member without it; beside one who has it',
        value: await codeFor(other, home('lin-zhixia'), VENUE),
        beside: await codeFor(await (await phone()).newPage(), home('he-jingchuan'), HANDLE),
        unit: 'KiB',
        limit: 0,
      },
    ];
  });
