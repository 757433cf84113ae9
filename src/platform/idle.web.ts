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

/** Pictures of the page that are still on their way. */
const areExpected = () => Array.from(document.images).some(({ complete }) => !complete);

/** How long to wait before the next look; nothing when there is time. */
function busyFor(): number {
  const toCalm = touched + CALM - performance.now();
  return toCalm > 0 ? toCalm : areExpected() ? 200 : 0;
}

/** Resolves when there is time, and room on the line, for what nobody has asked for yet. */
export async function idle(): Promise<void> {
  for (let left = 1; left > 0; left = busyFor()) {
    await pause(left);
    // One browser family lacks it.
    await new Promise<void>((done) => (globalThis.requestIdleCallback ?? setTimeout)(() => done()));
  }
}
