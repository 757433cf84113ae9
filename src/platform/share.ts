import { Share } from 'react-native';

/** Opens the system's share sheet. */
export async function shareLink(title: string, text: string, url: string): Promise<void> {
  await Share.share({ title, message: [title, text, url].filter(Boolean).join('\n') });
}
