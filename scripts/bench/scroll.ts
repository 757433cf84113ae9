/*
 * Measures how smoothly long lists scroll, how long they block the main thread, and how many rows
 * stay mounted. `scrollRows` does this for any list: it opens a new page for each round, scrolls
 * it, closes it and takes medians. The lists here are a gallery part and two pages whose requests
 * are answered with a thousand rows.
 */
import type { Browser, Locator, Page } from '@playwright/test';
import type { Bench } from './main';
import { onStage } from './stage';
import { median, type Row } from './table';
import { longestTask } from './trace';

const ROUNDS = 3;

/** Scrolls by `distance` within five seconds and measures the page meanwhile. */
async function scrolled(browser: Browser, page: Page, rows: Locator, distance: number) {
  // Not awaited yet, so the page counts its frames while the gesture below runs. It counts for 4.5
  // seconds because the gesture takes five: a distance of 20,000 at a speed of 4,000. Counting
  // longer would include frames of a page at rest.
  const frames = page.evaluate(async () => {
    const start = performance.now();
    let count = 0;
    do {
      await new Promise(requestAnimationFrame);
      count += 1;
    } while (performance.now() - start < 4500);
    return (count / (performance.now() - start)) * 1000;
  });
  const session = await page.context().newCDPSession(page);
  const longest = await longestTask(browser, page, () =>
    session.send('Input.synthesizeScrollGesture', {
      x: 200,
      y: 400,
      yDistance: distance,
      speed: Math.abs(distance) / 5,
      gestureSourceType: 'mouse',
    }),
  );
  return { longest, mounted: await rows.count(), frames: await frames };
}

/** Measures scrolling through a long list. `open` opens the list for each round. */
export async function scrollRows(
  browser: Browser,
  { what, distance, open }: { what: string; distance: number; open: () => Promise<[Page, Locator]> },
): Promise<Row[]> {
  const rounds: Awaited<ReturnType<typeof scrolled>>[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    const [page, rows] = await open();
    rounds.push(await scrolled(browser, page, rows, distance));
    await page.close();
  }
  // Each figure gets its own median, so the three rows of the table may stem from different
  // rounds.
  const middle = (name: 'frames' | 'longest' | 'mounted') => median(rounds.map((round) => round[name]));
  return [
    { what: `${what} scroll`, value: middle('frames'), unit: 'fps', limit: 50 },
    { what: 'Longest task meanwhile, on the processor', value: middle('longest'), unit: 'ms', limit: 50 },
    { what: 'Mounted of them afterwards', value: middle('mounted'), unit: 'rows', limit: 100 },
  ];
}

/** Makes the first page of a list contain a thousand rows. */
const aThousand = (page: Page, request: RegExp) =>
  page.route(request, async (route) => {
    // The real answer is fetched first, so the rows keep the service's form and only their number
    // changes.
    const { data, ...body } = await (await route.fetch()).json();
    // Repeats the rows in turn: if the service sends 20, index 45 copies row 5 and gets the id 46.
    // The new ids keep the copies distinct. If it sends none, the rows consist of an id alone.
    const rows = Array.from({ length: 1000 }, (_, index) => ({
      ...data[index % data.length],
      id: index + 1,
    }));
    // Says that this is the only page, as all thousand rows are already in it.
    const meta = { current_page: 1, total_pages: 1, total_count: rows.length };
    await route.fulfill({ json: { ...body, data: rows, meta } });
  });

export const scroll = (bench: Bench) =>
  onStage(bench, async ({ origin, browser, phone }) => {
    const context = await phone();
    const partners = await scrollRows(browser, {
      what: '1,000 partners',
      distance: -20_000,
      async open() {
        const page = await context.newPage();
        await page.goto(`${origin}/?open=Gallery&part="Thousand rows"`);
        const rows = page.getByRole('button', { name: '不感兴趣' });
        await rows.first().waitFor();
        return [page, rows];
      },
    });
    const thousandOf = (request: RegExp, route: string, rowsOf: (page: Page) => Locator) => async () => {
      const page = await context.newPage();
      // The route must be in place before the page is opened, or the first request would get the
      // service's ordinary answer.
      await aThousand(page, request);
      await page.goto(`${origin}/?as=13800000001&open=${route}`);
      const rows = rowsOf(page);
      await rows.first().waitFor();
      return [page, rows] as [Page, Locator];
    };
    const moments = await scrollRows(browser, {
      what: '1,000 moments with pictures',
      distance: -20_000,
      open: thousandOf(/\/moments\?/, 'Moments', (page) =>
        page.getByRole('button', { name: '顶、踩、评论' }),
      ),
    });
    const opportunities = await scrollRows(browser, {
      what: '1,000 opportunities',
      distance: -20_000,
      open: thousandOf(/\/job_descriptions\?/, 'PositionIndex', (page) =>
        page.getByRole('heading', { name: /^TA/ }),
      ),
    });
    return [...partners, ...moments, ...opportunities];
  });
