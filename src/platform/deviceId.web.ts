/** Tells this browser from others. It lies apart from the app's storage, which a logout empties. */
export async function deviceId(): Promise<string> {
  localStorage.kinmoraDevice ??= Math.random().toString(36).slice(2);
  return localStorage.kinmoraDevice;
}
