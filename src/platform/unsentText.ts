/** Does nothing, because a phone doesn't reload the app at the press of a key. */
export const watchUnsentText = () => () => {};
