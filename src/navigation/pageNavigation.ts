import type { Navigation, Steps } from '../shell/navigation';

/** Returns the navigation object of one page and the function that tells it whether the page is in front. */
export function pageNavigation(steps: Steps) {
  const listeners = { focus: new Set<() => void>(), blur: new Set<() => void>() };
  let focused = false;
  let told = false;

  function tellFocus() {
    if (!focused || told || listeners.focus.size === 0) return;
    told = true;
    for (const listener of [...listeners.focus]) listener();
  }

  const navigation: Navigation = {
    ...steps,
    addListener(event, listener) {
      // A new function for each call, so that the same listener can be added twice and removed separately.
      const own = () => listener();
      listeners[event].add(own);
      // The screen's code may load after its page has come to the front.
      if (event === 'focus') Promise.resolve().then(tellFocus);
      return () => void listeners[event].delete(own);
    },
  };

  return {
    navigation,
    setFocused(now: boolean) {
      if (now === focused) return;
      focused = now;
      told = false;
      if (now) tellFocus();
      else for (const listener of [...listeners.blur]) listener();
    },
  };
}
