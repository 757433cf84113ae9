import { Linking } from 'react-native';
import { settings } from '../settings';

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

/** What the link that has started the app leads to; nothing when it was started in any other way. */
export async function startLink(): Promise<WebRedirect | undefined> {
  const redirect = redirectOf((await Linking.getInitialURL()) ?? '');
  return redirect && Object.keys(redirect).some((key) => key.startsWith('check_')) ? redirect : undefined;
}

function decoded(text: string) {
  try {
    return decodeURIComponent(text.replaceAll('+', ' '));
  } catch {
    return text;
  }
}
