/*
 * Measures how long the full app takes to start, beside an empty app, as rows for the benchmark
 * table. `start` runs `measure` at normal processor speed and then slowed four times. Each
 * `measure` keeps two stages open, one per app, and visits each app twice in every round with one
 * browser profile: the first visit finds an empty cache, the second the cache that the first has
 * filled. `open` takes the launch time from a promise that `watchFirst` plants in the page, and
 * `visitApp` adds the time until the first partner. The rows hold medians over all rounds.
 */
import type { BrowserContext } from '@playwright/test';
import type { Bench } from './main';
import { onStage } from './stage';
import { median, type Row } from './table';

/**
 * An odd number makes the median a time that was really measured: with 7 values it is the fourth
 * smallest.
 */
const ROUNDS = 7;

/**
 * Both times are in milliseconds but have different zero points: `launch` counts from the start of
 * the navigation, `row` from the tap that ends the launch screen.
 */
interface Visit {
  /** Time until the app has replaced the page's logo by its first screen. */
  launch: number;
  /** Time from the end of the launch screen until the first partner appears. */
  row: number;
}

/**
 * Only the page has this value; Node.js sees just its type. It has to be `var`, because `let` and
 * `const` add no property to the type of `globalThis`.
 */
declare global {
  var firstDrawn: Promise<number>;
}

/** Runs in the page before its scripts. */
function watchFirst() {
  globalThis.firstDrawn = new Promise((done) => {
    const watcher = new MutationObserver(() => {
      const first = document.getElementById('root')?.firstElementChild;
      // Goes on waiting while the root is missing or empty, or still holds the logo, which has the
      // id `first`.
      if (!first || first.id === 'first') return;
      watcher.disconnect();
      // `performance.now()` counts from the start of the page's navigation, so no start time has
      // to be subtracted.
      done(performance.now());
    });
    // Watches the whole document, because the root element doesn't exist yet when this runs.
    watcher.observe(document, { childList: true, subtree: true });
  });
}

/**
 * Script and slowdown have to be in place before `goto`, or the start would be partly over before
 * it is watched and slowed. `evaluate` waits for the page's promise, even if it was fulfilled long
 * ago.
 */
async function open(phone: BrowserContext, address: string, slowed: number) {
  const page = await phone.newPage();
  await page.addInitScript(watchFirst);
  const session = await phone.newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: slowed });
  await page.goto(address);
  return { page, launch: await page.evaluate(() => globalThis.firstDrawn) };
}

async function visitApp(phone: BrowserContext, origin: string, slowed: number): Promise<Visit> {
  const { page, launch } = await open(phone, origin, slowed);
  // The button ends the launch screen early.
  const skip = page.getByRole('button', { name: '跳过' });
  // Tap, waiting and clock all run inside the page, so messages between the test and the browser
  // don't count. The page is checked once per frame, which makes the result exact to about one
  // frame.
  const row = await skip.evaluate(async (button: HTMLElement) => {
    const start = performance.now();
    button.click();
    do await new Promise(requestAnimationFrame);
    while (!document.querySelector('[aria-label^="不感兴趣"]')?.checkVisibility());
    return performance.now() - start;
  });
  // Waits until this visit has filled the caches for the next one.
  await page.waitForLoadState('networkidle');
  // Closes only the page. The profile with its cache stays open for the second visit, and
  // `measure` closes it after that.
  await page.close();
  return { launch, row };
}

async function visitEmpty(phone: BrowserContext, origin: string, slowed: number): Promise<number> {
  const { page, launch } = await open(phone, origin, slowed);
  await page.close();
  return launch;
}

/** Starts both apps alternately, each first on a new phone and then again on the same one. */
async function measure(bench: Bench, slowed: number): Promise<Row[]> {
  const app = { first: [] as Visit[], again: [] as Visit[] };
  const empty = { first: [] as number[], again: [] as number[] };
  // The stages are nested so that both apps are served during all rounds. The inner one replaces
  // only `app` and keeps the browser's path.
  await onStage(bench, (full) =>
    onStage({ ...bench, app: bench.empty }, async (bare) => {
      for (let round = 0; round < ROUNDS; round++) {
        const phone = await full.phone();
        app.first.push(await visitApp(phone, full.origin, slowed));
        app.again.push(await visitApp(phone, full.origin, slowed));
        await phone.close();
        const other = await bare.phone();
        empty.first.push(await visitEmpty(other, bare.origin, slowed));
        empty.again.push(await visitEmpty(other, bare.origin, slowed));
        await other.close();
      }
    }),
  );
  const pace = slowed === 1 ? '' : `, processor slowed ${slowed} times`;
  // Reads the collected times when called, so it may only run after the rounds. If the empty app's
  // median is 200 ms, the ratio of 1.5 allows the full app 300 ms. The limits are the same for the
  // slowed processor.
  const rows = (visit: 'first' | 'again', name: string): Row[] => [
    {
      what: `Start to launch screen, ${name}${pace}; beside the empty app`,
      value: median(app[visit].map(({ launch }) => launch)),
      unit: 'ms',
      beside: median(empty[visit]),
      ratioLimit: 1.5,
    },
    {
      what: `Launch screen to first partner, ${name}${pace}`,
      value: median(app[visit].map(({ row }) => row)),
      unit: 'ms',
      limit: visit === 'first' ? 300 : 100,
    },
  ];
  return [...rows('first', 'first visit'), ...rows('again', 'filled cache')];
}

/**
 * The second measurement starts only when the first has ended, so they don't compete for the
 * processor.
 */
export const start = async (bench: Bench): Promise<Row[]> => [
  ...(await measure(bench, 1)),
  ...(await measure(bench, 4)),
];
