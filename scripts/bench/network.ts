import type { Bench } from './main';
import { onStage, type Stage } from './stage';
import { median, type Row } from './table';

const ROUNDS = 5;
const BYTES = 1000 / 8;
/** A slow mobile connection: 1,600 kbit/s with a delay of 150 ms. */
const SLOW = { latency: 150, downloadThroughput: 1600 * BYTES, uploadThroughput: 750 * BYTES };

/** Returns the time until the first partner is rendered. The launch screen may still cover it. */
async function visit({ phone, origin }: Stage): Promise<number> {
  const context = await phone();
  const page = await context.newPage();
  const session = await context.newCDPSession(page);
  await session.send('Network.enable');
  await session.send('Network.emulateNetworkConditions', { offline: false, ...SLOW });
  await page.goto(origin, { waitUntil: 'commit' });
  const partner = page.locator('[aria-label^="不感兴趣"]').first();
  await partner.waitFor({ state: 'attached' });
  const time = await page.evaluate(() => performance.now());
  await context.close();
  return time;
}

async function measure(stage: Stage): Promise<Row[]> {
  const times: number[] = [];
  for (let round = 0; round < ROUNDS; round++) times.push(await visit(stage));
  return [{ what: 'First visit: start to the first partner', value: median(times), unit: 'ms', limit: 2500 }];
}

export const network = (bench: Bench) => onStage(bench, measure);
