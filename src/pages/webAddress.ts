import { settings } from '../settings';
import type { WebPageParams } from '../shell/routeParams';

/** The address of a page that opens inside the app, with what the page is to know. */
export function webAddress({ uri = '', ztc, zhima, eventPage, recruitPage }: WebPageParams): string {
  const address = uri.startsWith('http') ? uri : `http://${uri}`;
  return [
    `${address}${address.includes('?') ? '&' : '?'}from_app=true`,
    ztc && `ztc=${encodeURI(JSON.stringify(ztc))}`,
    zhima && `zhima=${encodeURIComponent(JSON.stringify(zhima))}`,
    eventPage && 'eventPage=1',
    recruitPage && 'recruitPage=1',
  ]
    .filter(Boolean)
    .join('&');
}

export type WebRedirect = Record<string, string | string[] | null>;

/** What a link into the mobile site leads to; nothing for any other address. */
export function redirectOf(address: string): WebRedirect | undefined {
  if (!address.includes(`${settings.mobileSite}/?`)) return undefined;
  const redirect: WebRedirect = {};
  for (const pair of (address.split('?')[1] ?? '').split('&')) {
    if (!pair) continue;
    const [key = '', ...value] = pair.split('=');
    const name = decoded(key);
    const text = value.length ? decoded(value.join('=')) : null;
    const known = Object.hasOwn(redirect, name) ? redirect[name] : undefined;
    redirect[name] = known === undefined ? text : ([known, text].flat() as string[]);
  }
  return redirect;
}

function decoded(text: string) {
  try {
    return decodeURIComponent(text.replaceAll('+', ' '));
  } catch {
    return text;
  }
}
