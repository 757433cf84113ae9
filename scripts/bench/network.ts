/*
 * Compares how long the app and the empty app take on a slow connection until their first useful
 * element is in the page. Each visit has its own browser context, so nothing cached by an earlier
 * one shortens it.
 */
import type { Bench } from './main';
import { onStage, type Stage } from './stage';
import { median, type Row } from './table';

const ROUNDS = 5;
/**
 * Bytes per second in one kbit/s, which is 125. So 1,600 kbit/s become 200,000.
 */
const BYTES = 1000 / 8;
/** A slow mobile connection: 1,600 kbit/s with a delay of 150 ms. */
const SLOW = { latency: 150, downloadThroughput: 1600 * BYTES, uploadThroughput: 750 * BYTES };

/** Returns the time until this element is rendered. The launch screen may still cover it. */
async function visit({ phone, origin }: Stage, element: string): Promise<number> {
  const context = await phone();
  const page = await context.newPage();
  const session = await context.newCDPSession(page);
  await session.send('Network.enable');
  await session.send('Network.emulateNetworkConditions', { offline: false, ...SLOW });
  await page.goto(origin, { waitUntil: 'commit' });
  await page.locator(element).first().waitFor({ state: 'attached' });
  // The page's own clock starts with the navigation, so setting up the context and the throttling
  // is not counted.
  const time = await page.evaluate(() => performance.now());
  await context.close();
  return time;
}

async function measure(full: Stage, bare: Stage): Promise<Row[]> {
  const app: number[] = [];
  const empty: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    app.push(await visit(full, '[aria-label^="不感兴趣"]'));
    empty.push(await visit(bare, '[role="main"]'));
  }
  return [
    {
      what: 'First visit: start to the first partner; beside the empty app',
      value: median(app),
      unit: 'ms',
      beside: median(empty),
      ratioLimit: 2,
    },
  ];
}

/**
 * The stages are nested because both services must be up while the visits alternate.
 */
export const network = (bench: Bench) =>
  onStage(bench, (full) => onStage({ ...bench, app: bench.empty }, (bare) => measure(full, bare)));
