import { settings } from '../settings';
import { member } from './member';

/** Whether an address belongs to the service. */
const isOwn = (url: string) => isAt(url, [settings.restApi, settings.cdnApi, settings.uploadUrl]);

/** Whether an address belongs to one of these hosts. Addresses in answers can come from other members. */
export function isAt(url: string, hosts: readonly string[]): boolean {
  const origin = originOf(url);
  return origin !== undefined && hosts.map(originOf).includes(origin);
}

function originOf(url: string) {
  try {
    const { protocol, origin } = new URL(url);
    return /^https?:$/.test(protocol) ? origin : undefined;
  } catch {
    return undefined;
  }
}

/** Returns the header with the member's token. It is empty for guests and for other hosts. */
export const authorisation = (url: string): { Authorization?: string } =>
  member.token && isOwn(url) ? { Authorization: `Bearer ${member.token}` } : {};
