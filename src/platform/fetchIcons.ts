/** On a phone the icons ship with the app. */
export async function fetchIcons(): Promise<void> {}
