import type { Device } from './device';
import { send } from './network';
import type { Tell, View } from './views';

/** Loads the pages of web views. They aren't rendered, but their links can be followed. */
export function createWebPages(device: Device, tell: Tell) {
  const pages = new Map<number, { url: string; html: string }>();

  async function load(view: View, url: string): Promise<void> {
    const event = { url, title: '', loading: true, canGoBack: false, canGoForward: false };
    tell(view, 'topLoadingStart', { ...event, navigationType: 'other' });
    const { headers, body } = await send(device, { method: 'GET', url });
    if (headers.location) return load(view, new URL(headers.location, url).href);
    pages.set(view.tag, { url, html: String(body) });
    tell(view, 'topLoadingFinish', { ...event, loading: false });
  }

  return {
    load,
    /** Returns the address of the link with this text, if the page has one. */
    linkOn({ tag }: View, words: string) {
      const { url, html } = pages.get(tag) ?? { url: '', html: '' };
      const [, address] = new RegExp(`href="([^"]+)">${words}<`).exec(html) ?? [];
      return address && new URL(address, url).href;
    },
  };
}
