import { chromium } from '@playwright/test';
import { createService } from '../../service/server';
import type { Bench } from './main';
import type { Row } from './table';

interface TraceEvent {
  name: string;
  pid: number;
  tid: number;
  /** Time on the processor in microseconds, which other programs don't disturb. */
  tdur?: number;
  args: { name?: string };
}

/** Scrolls a list of 1,000 members for five seconds. */
export async function scroll({ app, browserPath }: Bench): Promise<Row[]> {
  const service = await createService({ app, openByAddress: true });
  await service.http.listen({ port: 0, host: '127.0.0.1' });
  const browser = await chromium.launch({ executablePath: browserPath });
  const page = await browser.newPage({ viewport: { width: 390, height: 844 }, deviceScaleFactor: 2 });
  await page.goto(`${service.http.listeningOrigin}/?open=Gallery&part="Thousand rows"`);
  const row = page.getByRole('button', { name: '不感兴趣' });
  await row.first().waitFor();

  await browser.startTracing(page, { categories: ['toplevel'] });
  const session = await page.context().newCDPSession(page);
  await session.send('Input.synthesizeScrollGesture', {
    x: 200,
    y: 600,
    yDistance: -20_000,
    speed: 4000,
    gestureSourceType: 'mouse',
  });
  const { traceEvents } = JSON.parse(String(await browser.stopTracing())) as { traceEvents: TraceEvent[] };
  const mounted = await row.count();
  await browser.close();
  await service.http.close();

  const thread = ({ pid, tid }: TraceEvent) => `${pid} ${tid}`;
  const main = new Set(traceEvents.filter(({ args }) => args.name === 'CrRendererMain').map(thread));
  const tasks = traceEvents.filter((event) => event.name.endsWith('RunTask') && main.has(thread(event)));
  const longest = Math.max(...tasks.map(({ tdur = 0 }) => tdur)) / 1000;
  return [
    { what: 'Longest task while 1,000 members scroll', value: longest, unit: 'ms', limit: 50 },
    { what: 'Members mounted of 1,000', value: mounted, unit: 'rows', limit: 100 },
  ];
}
