import { clipboard } from './clipboard';
import { notice } from './notice';

/** Opens the system's share sheet. If the browser has none, the link is copied. */
export async function shareLink(title: string, text: string, url: string): Promise<void> {
  if (navigator.share) {
    try {
      await navigator.share({ title, text, url });
      return;
    } catch (error) {
      // The member has cancelled.
      if ((error as Error).name === 'AbortError') return;
    }
  }
  if (await clipboard.set([title, text, url].filter(Boolean).join('\n')))
    notice('已复制，去微信粘贴给对方吧', 'success');
  else notice('没能复制链接，请再试一次', 'error');
}
