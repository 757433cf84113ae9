/** If the member hasn't touched anything for this many milliseconds, they are reading. */
const CALM = 1500;

let touched = Number.NEGATIVE_INFINITY;
const touch = () => {
  touched = performance.now();
};
for (const event of ['pointerdown', 'touchmove', 'wheel', 'keydown']) {
  globalThis.window?.addEventListener(event, touch, { capture: true, passive: true });
}

const pause = (ms: number) => new Promise<void>((done) => setTimeout(done, ms));

/** Whether pictures of the page are still loading. */
const areExpected = () => Array.from(document.images).some(({ complete }) => !complete);

/** Returns how long to wait before checking again. 0 means that the app is idle. */
function busyFor(): number {
  const toCalm = touched + CALM - performance.now();
  return toCalm > 0 ? toCalm : areExpected() ? 200 : 0;
}

/**
 * Waits until the member isn't doing anything and no pictures are loading. Then the app can load things in
 * advance.
 */
export async function idle(): Promise<void> {
  for (let left = 1; left > 0; left = busyFor()) {
    await pause(left);
    // Some browsers don't have `requestIdleCallback`.
    await new Promise<void>((done) => (globalThis.requestIdleCallback ?? setTimeout)(() => done()));
  }
}
