/*
 * Measures how much a visitor or a phone has to load. Two figures come from the built files on the
 * disk, each beside the empty app. The third comes from a real visit in the browser, which also
 * includes data and pictures that the page requests.
 */
import { readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import type { Bench } from './main';
import { onStage } from './stage';
import type { Row } from './table';

/** Returns the compressed size of the scripts that the HTML page loads. */
function startScripts(folder: string): number {
  const page = readFileSync(join(folder, 'index.html'), 'utf8');
  // Only scripts named in the HTML count; those that the app imports later are not in it. Each is
  // compressed separately, as each is a file of its own.
  const scripts = [...page.matchAll(/<script[^>]+src="([^"]+\.js)"/g)].map((match) => match[1]!);
  return scripts.reduce((sum, script) => sum + gzipSync(readFileSync(join(folder, script))).length, 0) / 1024;
}

function bytecode(folder: string): number {
  // Searches all subfolders and adds up the files as they are, uncompressed. A build without
  // bytecode gives 0.
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' });
  const programs = files.filter((name) => name.endsWith('.hbc'));
  return programs.reduce((sum, name) => sum + statSync(join(folder, name)).size, 0) / 1024 / 1024;
}

/** Measures what a first visit loads until the first partner is drawn, which happens behind the launch screen. */
const untilFirstPartner = (bench: Bench) =>
  onStage(bench, async ({ origin, phone }) => {
    const page = await (await phone()).newPage();
    // Must be added before `goto`, so that the observer is there before the page's own scripts
    // draw anything. It sets the mark once and then stops watching.
    await page.addInitScript(() => {
      new MutationObserver((_, watcher) => {
        if (!document.querySelector('[aria-label^="不感兴趣"]')) return;
        watcher.disconnect();
        performance.mark('first partner');
      }).observe(document, { childList: true, subtree: true });
    });
    await page.goto(origin);
    // Runs again until its result is truthy, so it waits while the mark is missing. Then it adds
    // up what had fully arrived by that time. Entries without a transfer size, such as the mark
    // itself, drop out.
    const bytes = await page.waitForFunction(() => {
      const [first] = performance.getEntriesByName('first partner');
      const loaded = performance.getEntries() as PerformanceResourceTiming[];
      return (
        first &&
        loaded
          .filter(({ transferSize, responseEnd }) => transferSize && responseEnd <= first.startTime)
          .reduce((sum, { transferSize }) => sum + transferSize, 0)
      );
    });
    return Number(await bytes.jsonValue()) / 1024;
  });

export const size = async (bench: Bench): Promise<Row[]> => [
  {
    what: 'Scripts that the page loads at its start, gzip; beside the empty app',
    value: startScripts(bench.app),
    unit: 'KiB',
    beside: startScripts(bench.empty),
    ratioLimit: 1.5,
  },
  {
    what: 'All that is loaded until the first partner, compressed',
    value: await untilFirstPartner(bench),
    unit: 'KiB',
  },
  {
    what: 'Android bytecode; beside the empty app',
    value: bytecode(bench.android),
    unit: 'MiB',
    beside: bytecode(bench.emptyAndroid),
  },
];
