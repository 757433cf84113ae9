import { type Browser, type BrowserContext, chromium, type Locator } from '@playwright/test';
import { createService, type Service } from '../../service/server';

export interface Stage {
  service: Service;
  /** The address of the app. */
  origin: string;
  browser: Browser;
  /** Opens a browser profile without any data, like a new phone. */
  phone(): Promise<BrowserContext>;
}

/** Serves a built app and opens a browser while `work` runs. */
export async function onStage<T>(
  { app, browserPath }: { app: string; browserPath: string },
  work: (stage: Stage) => Promise<T>,
  browserFlags: string[] = [],
): Promise<T> {
  const service = await createService({ app, openByAddress: true });
  await service.http.listen({ port: 0, host: '127.0.0.1' });
  const browser = await chromium.launch({ executablePath: browserPath, args: browserFlags });
  const phone = () => browser.newContext({ viewport: { width: 390, height: 844 }, deviceScaleFactor: 2 });
  try {
    return await work({ service, origin: service.http.listeningOrigin, browser, phone });
  } finally {
    await browser.close();
    await service.http.close();
  }
}

/** Returns the milliseconds from a tap until a text appears. */
export const tap = (target: Locator, text: string): Promise<number> =>
  target.evaluate(async (element: HTMLElement, text) => {
    let start = 0;
    for (;;) {
      // `innerText` leaves out the pages that are covered.
      const shown = document.body.innerText.includes(text);
      const time = performance.now() - start;
      if (start && shown) return time;
      if (start && time > 20_000) throw new Error(`“${text}” doesn't come`);
      if (!start && shown) throw new Error(`“${text}” is there before the tap`);
      if (!start) {
        start = performance.now();
        element.click();
      }
      await new Promise(requestAnimationFrame);
    }
  }, text);
