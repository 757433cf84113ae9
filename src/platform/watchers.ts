/** Functions that want to hear of each change. */
export function createWatchers<News extends unknown[] = []>() {
  const all = new Set<{ call: (...news: News) => void }>();
  return {
    /** Calls everybody who watches now; who begins or ends meanwhile changes nothing. */
    tell(...news: News) {
      for (const watcher of [...all]) watcher.call(...news);
    },
    /** Returns the function that ends it. */
    watch(call: (...news: News) => void) {
      const watcher = { call };
      all.add(watcher);
      return () => void all.delete(watcher);
    },
  };
}
