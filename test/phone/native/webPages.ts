import type { Device } from './device';
import { send } from './network';
import type { Tell, View } from './views';

/** Loads the pages of web views. They aren't rendered, but their links can be followed. */
export function createWebPages(device: Device, tell: Tell) {
  const pages = new Map<number, { url: string; html: string }>();
  const questions = new Map<number, (allowed: boolean) => void>();

  /** Asks the app whether the view may open the address, as for each link and redirect. */
  const allows = (view: View, event: object) =>
    new Promise<boolean>((resolve) => {
      const lockIdentifier = questions.size + 1;
      questions.set(lockIdentifier, resolve);
      tell(view, 'topShouldStartLoadWithRequest', { ...event, lockIdentifier, isTopFrame: true });
    });

  async function load(view: View, url: string): Promise<void> {
    const event = { url, title: '', loading: true, canGoBack: false, canGoForward: false };
    tell(view, 'topLoadingStart', { ...event, navigationType: 'other' });
    const { headers, body } = await send(device, { method: 'GET', url });
    if (headers.location) return follow(view, new URL(headers.location, url).href);
    pages.set(view.tag, { url, html: String(body) });
    tell(view, 'topLoadingFinish', { ...event, loading: false });
  }

  async function follow(view: View, url: string): Promise<void> {
    if (await allows(view, { url, navigationType: 'click' })) await load(view, url);
  }

  return {
    load,
    follow,
    module: {
      shouldStartLoadWithLockIdentifier: (allowed: boolean, id: number) => questions.get(id)?.(allowed),
    },
    /** Returns the address of the link with this text, if the page has one. */
    linkOn({ tag }: View, words: string) {
      const { url, html } = pages.get(tag) ?? { url: '', html: '' };
      const [, address] = new RegExp(`href="([^"]+)">${words}<`).exec(html) ?? [];
      return address && new URL(address, url).href;
    },
  };
}
