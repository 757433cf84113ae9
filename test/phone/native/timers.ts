/*
 * Wraps Node's timers so that none outlives the app that started it. Each timer is kept in a set
 * until it is cleared or, for a timeout, until it fires. The device's endings stop whatever is
 * left in the set.
 */
import * as timers from 'node:timers';
import type { Device } from './device';

/** The app's timers. They stop when the app ends. */
export function createTimers({ endings }: Device) {
  const running = new Set<object>();
  const keep = <Timer extends object>(timer: Timer) => {
    running.add(timer);
    return timer;
  };
  // Serves timeouts, intervals and frames alike, because Node's clearTimeout clears intervals too.
  const stop = (timer?: object) => {
    if (!timer) return;
    running.delete(timer);
    timers.clearTimeout(timer as NodeJS.Timeout);
  };
  endings.add(() => running.forEach(stop));

  const setTimeout = (task: (...values: unknown[]) => void, wait = 0, ...values: unknown[]) => {
    const timer = keep(
      timers.setTimeout(() => {
        running.delete(timer);
        task(...values);
      }, wait),
    );
    return timer;
  };
  const nextFrame = (task: (time: number) => void) => setTimeout(() => task(performance.now()), 0);
  return {
    setTimeout,
    clearTimeout: stop,
    setInterval: (task: () => void, pause: number) => keep(timers.setInterval(task, pause)),
    clearInterval: stop,
    requestAnimationFrame: nextFrame,
    cancelAnimationFrame: stop,
  };
}
