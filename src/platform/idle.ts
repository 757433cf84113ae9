/** Resolves when there is time for what nobody has asked for yet. */
export const idle = (): Promise<void> => new Promise((done) => setTimeout(done, 200));
