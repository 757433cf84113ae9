import { type Browser, type BrowserContext, chromium, type Locator } from '@playwright/test';
import { createService, type Service } from '../../service/server';

export interface Stage {
  service: Service;
  /** Where the app is. */
  origin: string;
  browser: Browser;
  /** A phone that has never seen the app. */
  phone(): Promise<BrowserContext>;
}

/** Serves a built app and opens a browser for as long as the work takes. */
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

/** Milliseconds from a tap until a text can be read that wasn't there before. */
export const tap = (target: Locator, text: string): Promise<number> =>
  target.evaluate(async (element: HTMLElement, text) => {
    let start = 0;
    for (;;) {
      // Pages that are covered don't count: it leaves them out.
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
