import { member } from '../shell/member';
import { isOwn } from '../shell/ownHosts';

/**
 * The address with the member's token, which the file server wants for documents. Only the service's own hosts
 * get it: the address of a business plan comes from another member. Never log the result.
 */
export async function withPrivateToken(url: string): Promise<string> {
  await member.ready;
  if (!member.token || !isOwn(url)) return url;
  const [address = '', ...fragment] = url.split('#');
  const pair = `private_token=${encodeURIComponent(member.token)}`;
  return [`${address}${address.includes('?') ? '&' : '?'}${pair}`, ...fragment].join('#');
}
