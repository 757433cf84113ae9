import { settings } from '../settings';
import { trusted } from './attachments/addresses';
import { member } from './member';
import { isAt } from './ownHosts';

/**
 * Adds the member's token to an address, which the server needs for documents. Only our own file hosts get it,
 * because the address may come from another member. Never log the result.
 */
export async function withPrivateToken(url: string): Promise<string> {
  await member.ready;
  if (!member.token || !isAt(url, [settings.restApi, settings.uploadUrl, ...trusted()])) return url;
  const [address = '', ...fragment] = url.split('#');
  const pair = `private_token=${encodeURIComponent(member.token)}`;
  return [`${address}${address.includes('?') ? '&' : '?'}${pair}`, ...fragment].join('#');
}
