import { settings } from '../settings';
import { member } from './member';

/** Whether an address leads to the service itself. */
const isOwn = (url: string) => isAt(url, [settings.restApi, settings.cdnApi, settings.uploadUrl]);

/** Whether an address leads to one of these hosts. Addresses in answers may come from other members. */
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

/** The header that tells the service who asks. Guests have none, and foreign hosts get none. */
export const authorisation = (url: string): { Authorization?: string } =>
  member.token && isOwn(url) ? { Authorization: `Bearer ${member.token}` } : {};
