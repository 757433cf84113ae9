import type { UpgradeNotice } from '../../store/records/profile';

export type Notice = 'privacy' | 'upgrade' | 'serviceAccount' | 'profile' | 'job';

interface Known {
  /** Whether the privacy agreement was accepted. Undefined until the storage has been read. */
  agreed?: boolean;
  /** A notice was closed or followed, so this visit shows no other one. */
  done: boolean;
  /** Undefined until the service has answered. */
  upgrade?: UpgradeNotice;
  /** Whether the list has loaded. The fields below come with it. */
  loaded: boolean;
  serviceAccount?: boolean;
  profile?: string;
  job?: boolean;
}

/** Returns the notice to show over the list, if any. */
export function noticeOf(known: Known): Notice | undefined {
  if (known.agreed === undefined) return undefined;
  if (!known.agreed) return 'privacy';
  if (known.done) return undefined;
  if (known.upgrade?.need_upgrade) return 'upgrade';
  if (!known.loaded || !known.upgrade) return undefined;
  return (['serviceAccount', 'profile', 'job'] as const).find((notice) => known[notice]);
}
