/** So long after the last touch the member reads, and isn't on the way to something. */
const CALM = 1500;

let touched = Number.NEGATIVE_INFINITY;
const touch = () => {
  touched = performance.now();
};
for (const event of ['pointerdown', 'touchmove', 'wheel', 'keydown']) {
  globalThis.window?.addEventListener(event, touch, { capture: true, passive: true });
}

const pause = (ms: number) => new Promise<void>((done) => setTimeout(done, ms));

/** Resolves when there is time for what nobody has asked for yet. */
export async function idle(): Promise<void> {
  for (let left = 1; left > 0; left = touched + CALM - performance.now()) {
    await pause(left);
    // One browser family lacks it.
    await new Promise<void>((done) => (globalThis.requestIdleCallback ?? setTimeout)(() => done()));
  }
}
