import { getContentUriAsync } from 'expo-file-system/legacy';
import { startActivityAsync } from 'expo-intent-launcher';

const READABLE = 1;

/** Opens a local document in another app. Rejects if no app can read it. */
export async function openWithOtherApp(uri: string, type: string): Promise<void> {
  await startActivityAsync('android.intent.action.VIEW', {
    data: await getContentUriAsync(uri),
    type,
    flags: READABLE,
  });
}
