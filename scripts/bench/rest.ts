import type { Page } from '@playwright/test';
import type { Bench } from './main';
import { onStage, type Stage } from './stage';
import { median, type Row } from './table';

/** Pages with something that moves or counts automatically, by member and route. */
const PAGES = [
  ['13800000001', 'Home'],
  ['13800000001', 'VIPRoom'],
  ['13800000001', 'AgentTerminal'],
  ['13800000002', 'Home'],
  ['13800000002', 'Idea'],
];
/** About half a minute after the start, the browser compacts the page's memory. */
const SETTLES = 45_000;
const ROUNDS = 3;
const ROUND = 15_000;

/** Returns how busy the page's main thread is while nobody uses the page, in percent. */
async function busy(page: Page): Promise<number> {
  const session = await page.context().newCDPSession(page);
  // Measures the thread's own processor time, which other programs hardly affect.
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  const worked = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000;
  };
  await page.waitForTimeout(SETTLES);
  const shares: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    const before = await worked();
    await page.waitForTimeout(ROUND);
    shares.push(((await worked()) - before) / (ROUND / 100));
  }
  return median(shares);
}

async function measure(full: Stage, bare: Stage): Promise<Row[]> {
  const open = async ({ phone, origin }: Stage, path = '/') => {
    const page = await (await phone()).newPage();
    await page.goto(origin + path);
    return busy(page);
  };
  const empty = open(bare);
  const shares = await Promise.all(
    PAGES.map(async ([member, route]) => ({
      route,
      share: await open(full, `/?as=${member}&open=${route}`),
    })),
  );
  const [busiest] = shares.sort((a, b) => b.share - a.share);
  return [
    {
      what: `The busiest page, ${busiest!.route}; beside the empty app, which counts seconds`,
      value: busiest!.share,
      unit: '%',
      beside: await empty,
      ratioLimit: 4,
    },
  ];
}

export const rest = (bench: Bench) =>
  onStage(bench, (full) => onStage({ ...bench, app: bench.empty }, (bare) => measure(full, bare)));
