/** Waits for a moment in which the app can load things in advance. */
export const idle = (): Promise<void> => new Promise((done) => setTimeout(done, 200));
