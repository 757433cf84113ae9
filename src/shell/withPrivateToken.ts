import { storage } from '../platform/storage';
import { settings } from '../settings';

/**
 * The address with the member's token, which the file server wants for documents. Only the service's own hosts
 * get it: the address of a business plan comes from another member. Never log the result.
 */
export async function withPrivateToken(url: string): Promise<string> {
  const token = isOwn(url) && (await storage.get('user_token'));
  if (!token) return url;
  const [address = '', ...fragment] = url.split('#');
  const pair = `private_token=${encodeURIComponent(token)}`;
  return [`${address}${address.includes('?') ? '&' : '?'}${pair}`, ...fragment].join('#');
}

function isOwn(url: string) {
  const own = [settings.restApi, settings.cdnApi, settings.uploadUrl].map(originOf);
  const origin = originOf(url);
  return origin !== undefined && own.includes(origin);
}

function originOf(url: string) {
  try {
    const { protocol, origin } = new URL(url);
    return /^https?:$/.test(protocol) ? origin : undefined;
  } catch {
    return undefined;
  }
}
