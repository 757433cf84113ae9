/**
 * Returns an id that identifies this browser. It is separate from the app's storage, which is emptied at the
 * sign-out.
 */
export async function deviceId(): Promise<string> {
  localStorage.kinmoraDevice ??= Math.random().toString(36).slice(2);
  return localStorage.kinmoraDevice;
}
