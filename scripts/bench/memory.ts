import type { Bench } from './main';
import { onStage, type Stage } from './stage';
import { median, type Row } from './table';
import { firstTab, walk } from './taps';

const PHONES = 3;
const ROUNDS = 7;
/** Turns off compiled machine code. It would grow by a tenth and hide changes in the app's own memory. */
const NO_MACHINE_CODE = '--js-flags=--jitless';

/** Compares the memory after the first of several rounds through the main screens with that after the last. */
async function measure(stage: Stage): Promise<Row[]> {
  const first: number[] = [];
  const last: number[] = [];
  for (let phone = 0; phone < PHONES; phone++) {
    const page = await firstTab(stage);
    const session = await page.context().newCDPSession(page);
    const heap = async () => {
      await session.send('HeapProfiler.collectGarbage');
      return (await session.send('Runtime.getHeapUsage')).usedSize / 1024 / 1024;
    };
    for (let round = 1; round <= ROUNDS; round++) {
      await walk(page, async (target, shows) => {
        await target.click();
        await page.getByText(shows).first().waitFor();
      });
      if (round === 1) first.push(await heap());
    }
    last.push(await heap());
    await page.context().close();
  }
  return [
    {
      what: `Heap after ${ROUNDS} rounds over these screens; beside the first round`,
      value: median(last),
      unit: 'MiB',
      beside: median(first),
      ratioLimit: 1.1,
    },
  ];
}

export const memory = (bench: Bench) => onStage(bench, measure, [NO_MACHINE_CODE]);
