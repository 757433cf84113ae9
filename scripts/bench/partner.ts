/*
 * Times the way from a tap on a partner's row to the frame in which that partner's name is the
 * page's heading. It starts a service and a browser of its own, opens another partner's page by
 * address, and then goes forth and back between the two.
 */
import { chromium } from '@playwright/test';
import { createService } from '../../service/server';
import type { Bench } from './main';
import { median, type Row } from './table';

const ROUNDS = 9;

/** Opens the page of a partner who was seen before, from the row in another partner's page. */
export async function partner({ app, browserPath }: Bench): Promise<Row[]> {
  const service = await createService({ app, openByAddress: true });
  await service.http.listen({ port: 0, host: '127.0.0.1' });
  const [me, other, seen] = ['he-jingchuan', 'gao-yuan', 'meng-xiaotang'].map((slug) =>
    service.world.member(slug),
  );
  const browser = await chromium.launch({ executablePath: browserPath });
  const page = await browser.newPage({ viewport: { width: 390, height: 844 }, deviceScaleFactor: 2 });
  await page.goto(`${service.http.listeningOrigin}/?as=${me!.phone}&open=HomeDetail&userId=${other!.id}`);
  const row = page.getByRole('button', { name: seen!.name });
  const heading = page.getByRole('heading', { name: seen!.name, exact: true });
  const times: number[] = [];
  // Ten rounds run, 0 to 9, and round 0 is dropped, which leaves nine times for the median.
  for (let round = 0; round <= ROUNDS; round++) {
    // The tap and the clock both run inside the page, so messages between Node.js and the browser
    // add nothing to the time. The function can't see outer variables there, hence the name as an
    // argument.
    const time = await row.evaluate(async (card: HTMLElement, name) => {
      const start = performance.now();
      card.click();
      do await new Promise(requestAnimationFrame);
      while (!Array.from(document.querySelectorAll('h1')).some((one) => one.textContent === name));
      return performance.now() - start;
    }, seen!.name);
    // The first time the page is loaded from the service.
    if (round > 0) times.push(time);
    await heading.waitFor();
    await page.getByRole('button', { name: '返回', exact: true }).click();
  }
  await browser.close();
  await service.http.close();
  return [
    { what: 'From the tap to the name of a known partner', value: median(times), unit: 'ms', limit: 100 },
  ];
}
