import { join } from 'node:path';
import { type BrowserContext, test as base, expect, type Page } from '@playwright/test';
import { createService, type Service } from '../service/server';

/**
 * Each test has its own local service with fresh data. It runs in the same process, so a test can read and
 * change its data and add faults by plain calls.
 */
export const test = base.extend<{ service: Service; uncaught: Error[] }>({
  /** Fails a test on any error that the app didn't catch, in whatever window. */
  uncaught: [
    async ({ browser }, use) => {
      const errors: Error[] = [];
      const hear = (context: BrowserContext) =>
        context.on('weberror', (event) => errors.push(event.error() as Error));
      browser.on('context', hear);
      await use(errors);
      browser.off('context', hear);
      expect(errors).toEqual([]);
    },
    { auto: true },
  ],
  // biome-ignore lint/correctness/noEmptyPattern: the test tool reads the pattern
  service: async ({}, use) => {
    const service = await createService({ app: join(__dirname, '../dist'), openByAddress: true });
    await service.http.listen({ port: 0, host: '127.0.0.1' });
    await use(service);
    await service.http.close();
  },
  baseURL: ({ service }, use) => use(service.http.listeningOrigin),
});

/** Opens a screen, signed in as a sample member. */
export async function open(page: Page, phone: string, route: string, params: Record<string, unknown> = {}) {
  const query = new URLSearchParams({ as: phone, open: route });
  for (const [key, value] of Object.entries(params)) query.set(key, JSON.stringify(value));
  await page.goto(`/?${query}`);
}

/** Finds a button by its full name. */
export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

/**
 * Starts the app and leaves the launch screen by the button `way`, which comes with the ad. The app's clock stands
 * still meanwhile, because the launch screen also ends by itself. Not for members with an unfinished sign-up.
 */
export async function start(page: Page, way = button(page, '跳过')) {
  // An earlier run of the app must not send requests any more.
  await page.goto('about:blank');
  await page.clock.install();
  await page.clock.pauseAt(Date.now() + 1000);
  // The launch screen sets its timers and then asks for the first tab's list.
  const opened = page.waitForRequest(/\/users\?/);
  await page.goto('/');
  await opened;
  // After this time the ad has come, and the launch screen hasn't ended yet.
  await page.clock.runFor(3000);
  await way.click();
  await page.clock.resume();
}

/** Stores the given values in the app's storage and returns all its keys. */
export const storedKeys = (page: Page, added: Record<string, string> = {}) =>
  page.evaluate(
    (values) =>
      new Promise<unknown[]>((resolve, reject) => {
        const opening = indexedDB.open('kinmora-values');
        opening.onerror = reject;
        opening.onsuccess = () => {
          const store = opening.result.transaction('values', 'readwrite').objectStore('values');
          for (const [key, value] of Object.entries(values)) store.put(value, key);
          const keys = store.getAllKeys();
          keys.onsuccess = () => {
            opening.result.close();
            resolve(keys.result);
          };
        };
      }),
    added,
  );

export { expect };
