import { notice } from './notice';

const isWebPage = (url: string) => /^https?:/i.test(url);

/** Opens an address in a tab or in the app that is made for it; rejects when there is none. */
export async function openURL(url: string): Promise<void> {
  // Links of the server end here too, and a script or a document in an address would run as part of the app.
  if (/^(javascript|data|blob):$/.test(new URL(url).protocol)) throw new Error('不能打开这个地址');
  if (isWebPage(url)) window.open(url, '_blank', 'noopener');
  else await launch(url);
}

/** Hands the address to the system. The page learns of its success only by losing the focus. */
function launch(url: string): Promise<void> {
  return new Promise((resolve, reject) => {
    // In a frame of its own: some browsers show an error page for an address that nobody knows.
    const frame = document.createElement('iframe');
    frame.hidden = true;
    const end = () => {
      clearTimeout(timer);
      removeEventListener('blur', left);
      frame.remove();
    };
    const left = () => {
      end();
      resolve();
    };
    const timer = setTimeout(() => {
      end();
      reject(new Error('没有找到可以打开它的应用'));
    }, 1500);
    addEventListener('blur', left);
    frame.src = url;
    document.body.append(frame);
  });
}

/** Browsers keep that page to themselves. */
export async function openSettings(): Promise<void> {
  notice('请点地址栏左边的图标，在网站设置里修改');
}

/**
 * Tells when the return page of an outside service has opened in any window, so never that it was `here`;
 * the answer ends that.
 */
export function onOpenedByAddress(listener: (here: boolean) => void): () => void {
  const channel = new BroadcastChannel('kinmora-return');
  channel.onmessage = () => listener(false);
  return () => channel.close();
}
