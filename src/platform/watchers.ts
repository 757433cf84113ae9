/** Creates a set of functions to be called on each change. */
export function createWatchers<News extends unknown[] = []>() {
  const all = new Set<{ call: (...news: News) => void }>();
  return {
    /** Calls all watchers. Those that are added or removed during the call don't change that. */
    tell(...news: News) {
      for (const watcher of [...all]) watcher.call(...news);
    },
    /** Adds a watcher and returns a function that removes it. */
    watch(call: (...news: News) => void) {
      const watcher = { call };
      all.add(watcher);
      return () => void all.delete(watcher);
    },
  };
}
