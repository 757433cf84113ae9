/** Does nothing, because a phone has no key that reloads the app. */
export const watchUnsentText = () => () => {};
