import type { Page } from '@playwright/test';
import type { Bench } from './main';
import { onStage } from './stage';
import { median, type Row } from './table';

const ROUNDS = 3;
const SLOWER = 4;
/** What only the assistant's code says. */
const OWN_WORDS = '我的合作空间';

/** Drags the panel out by its handle for some seconds. Counts the frames in which it has moved. */
async function dragged(page: Page): Promise<number> {
  const handle = page.getByRole('button', { name: /^向右拖动或点击打开AI/ });
  const { x, y, width, height } = (await handle.boundingBox())!;
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  const frames = handle.evaluate(async (element) => {
    const place = () => element.getBoundingClientRect().x;
    const rest = place();
    while (place() === rest) await new Promise(requestAnimationFrame);
    const start = performance.now();
    let [moves, last] = [0, place()];
    do {
      await new Promise(requestAnimationFrame);
      if (place() !== last) moves += 1;
      last = place();
    } while (performance.now() - start < 2000);
    return (moves / (performance.now() - start)) * 1000;
  });
  await session.send('Input.synthesizeScrollGesture', {
    x: x + width / 2,
    y: y + height / 2,
    xDistance: 300,
    speed: 120,
    gestureSourceType: 'touch',
  });
  return frames;
}

/** KiB of the assistant's code that this member's start has fetched. */
async function codeFor(page: Page, address: string): Promise<number> {
  const scripts: Promise<string>[] = [];
  page.on('response', (response) => {
    if (response.request().resourceType() === 'script') scripts.push(response.text());
  });
  await page.goto(address);
  await page.getByRole('button', { name: '不感兴趣' }).first().waitFor();
  await page.waitForLoadState('networkidle');
  const own = (await Promise.all(scripts)).filter((text) => text.includes(OWN_WORDS));
  return own.join('').length / 1024;
}

/** How the assistant's panel follows the finger, and what it costs whoever has none. */
export const assistant = (bench: Bench): Promise<Row[]> =>
  onStage(bench, async ({ origin, phone, service: { world } }) => {
    const home = (slug: string) => `${origin}/?as=${world.member(slug).phone}&open=Home`;
    const rounds: number[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      const page = await (await phone()).newPage();
      await page.goto(home('he-jingchuan'));
      await page.getByRole('button', { name: /^向右拖动或点击打开AI/ }).waitFor();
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
        value: await codeFor(other, home('lin-zhixia')),
        beside: await codeFor(await (await phone()).newPage(), home('he-jingchuan')),
        unit: 'KiB',
        limit: 0,
      },
    ];
  });
