import { Linking } from 'react-native';
import { settings } from '../settings';

export type WebRedirect = Record<string, string | string[] | null>;

/** Returns what a link to the mobile site opens, or nothing for any other address. */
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

/** Returns what the link that started the app opens. Returns nothing if the app wasn't started by a link. */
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
