import { notice } from './notice';

const isWebPage = (url: string) => /^https?:/i.test(url);

/** Opens an address in a new tab, or in the app that is responsible for it. Rejects if there is none. */
export async function openURL(url: string): Promise<void> {
  // The address can come from the server. With these protocols, a script in it would run as part of the app.
  if (/^(javascript|data|blob):$/.test(new URL(url).protocol)) throw new Error('不能打开这个地址');
  if (isWebPage(url)) window.open(url, '_blank', 'noopener');
  else await launch(url);
}

/**
 * Passes the address to the system. If an app opens, the page loses the focus, which is the only sign of
 * success.
 */
function launch(url: string): Promise<void> {
  return new Promise((resolve, reject) => {
    // Uses a frame, because some browsers would otherwise replace the page by an error if no app knows the
    // address.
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

/** Shows where the settings are, because browsers don't let a page open them. */
export async function openSettings(): Promise<void> {
  notice('请点地址栏左边的图标，在网站设置里修改');
}

/**
 * Calls the listener when the return page of an outside service has opened in any window. That is never this
 * one, so `here` is false. Returns a function that removes the listener.
 */
export function onOpenedByAddress(listener: (here: boolean) => void): () => void {
  const channel = new BroadcastChannel('kinmora-return');
  channel.onmessage = () => listener(false);
  return () => channel.close();
}
