import { chromium } from '@playwright/test';
import { createService } from '../../service/server';
import type { Bench } from './main';
import type { Row } from './table';
import { longestTask } from './trace';

/** Scrolls a list of 1,000 members for five seconds. */
export async function scroll({ app, browserPath }: Bench): Promise<Row[]> {
  const service = await createService({ app, openByAddress: true });
  await service.http.listen({ port: 0, host: '127.0.0.1' });
  const browser = await chromium.launch({ executablePath: browserPath });
  const page = await browser.newPage({ viewport: { width: 390, height: 844 }, deviceScaleFactor: 2 });
  await page.goto(`${service.http.listeningOrigin}/?open=Gallery&part="Thousand rows"`);
  const row = page.getByRole('button', { name: '不感兴趣' });
  await row.first().waitFor();

  const session = await page.context().newCDPSession(page);
  const longest = await longestTask(browser, page, () =>
    session.send('Input.synthesizeScrollGesture', {
      x: 200,
      y: 600,
      yDistance: -20_000,
      speed: 4000,
      gestureSourceType: 'mouse',
    }),
  );
  const mounted = await row.count();
  await browser.close();
  await service.http.close();

  return [
    { what: 'Longest task while 1,000 members scroll', value: longest, unit: 'ms', limit: 50 },
    { what: 'Members mounted of 1,000', value: mounted, unit: 'rows', limit: 100 },
  ];
}
