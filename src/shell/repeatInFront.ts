import { AppState } from 'react-native';

/**
 * Runs `work` at once, then repeatedly while the app is in front, and whenever the member returns to the app.
 * `fresh` is false for the repetitions. A new round begins only after the last one has ended. Returns a function
 * that ends this.
 */
export function repeatInFront(work: (fresh: boolean) => Promise<unknown>, period: number): () => void {
  let running = false;
  async function begin(fresh: boolean) {
    if (running || AppState.currentState !== 'active') return;
    running = true;
    await work(fresh).catch(console.warn);
    running = false;
  }
  begin(true);
  const timer = setInterval(begin, period, false);
  const app = AppState.addEventListener('change', (state) => void (state === 'active' && begin(true)));
  return () => {
    clearInterval(timer);
    app.remove();
  };
}
