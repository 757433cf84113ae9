import type { UpgradeNotice } from '../../store/records/profile';

export type Notice = 'privacy' | 'upgrade' | 'serviceAccount' | 'profile' | 'job';

interface Known {
  /** Whether the privacy agreement was accepted; nothing until the device has answered. */
  agreed?: boolean;
  /** A notice was closed or followed: no other one comes on this visit. */
  done: boolean;
  /** Nothing until the service has answered. */
  upgrade?: UpgradeNotice;
  /** The list has been answered, and with it the wishes below. */
  loaded: boolean;
  serviceAccount?: boolean;
  profile?: string;
  job?: boolean;
}

/** The one notice that lies over the list, if any. */
export function noticeOf(known: Known): Notice | undefined {
  if (known.agreed === undefined) return undefined;
  if (!known.agreed) return 'privacy';
  if (known.done) return undefined;
  if (known.upgrade?.need_upgrade) return 'upgrade';
  if (!known.loaded || !known.upgrade) return undefined;
  return (['serviceAccount', 'profile', 'job'] as const).find((notice) => known[notice]);
}
