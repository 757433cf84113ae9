import { settings } from '../settings';
import { member } from './member';

/** Whether an address leads to the service itself. Addresses in answers may come from other members. */
export function isOwn(url: string): boolean {
  const origin = originOf(url);
  return (
    origin !== undefined &&
    [settings.restApi, settings.cdnApi, settings.uploadUrl].map(originOf).includes(origin)
  );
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
