import { clipboard } from './clipboard';
import { notice } from './notice';

/** Opens the system's share sheet; where the browser has none, the link goes to the clipboard. */
export async function shareLink(title: string, text: string, url: string): Promise<void> {
  if (navigator.share) {
    try {
      await navigator.share({ title, text, url });
      return;
    } catch (error) {
      // The member has changed their mind.
      if ((error as Error).name === 'AbortError') return;
    }
  }
  if (await clipboard.set([title, text, url].filter(Boolean).join('\n')))
    notice('已复制，去微信粘贴给对方吧', 'success');
  else notice('没能复制链接，请再试一次', 'error');
}
