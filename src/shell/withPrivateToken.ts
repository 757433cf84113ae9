import { settings } from '../settings';
import { trusted } from './attachments/addresses';
import { member } from './member';
import { isAt } from './ownHosts';

/**
 * The address with the member's token, which the file server wants for documents. Only the hosts of our files
 * get it: the address of a business plan comes from another member. Never log the result.
 */
export async function withPrivateToken(url: string): Promise<string> {
  await member.ready;
  if (!member.token || !isAt(url, [settings.restApi, settings.uploadUrl, ...trusted()])) return url;
  const [address = '', ...fragment] = url.split('#');
  const pair = `private_token=${encodeURIComponent(member.token)}`;
  return [`${address}${address.includes('?') ? '&' : '?'}${pair}`, ...fragment].join('#');
}
