import type { HostId, HostMode, VenueContext } from '../../src/store/records/groupAgent';

export interface Host {
  id: HostId;
  mode: HostMode;
}

const HOSTS: Record<HostMode, Host> = {
  day: { id: 'community_barista', mode: 'day' },
  night: { id: 'community_bartender', mode: 'night' },
};

function hourIn(timezone: string, time: Date): number {
  const hour = (timeZone: string) =>
    Number(new Intl.DateTimeFormat('en-GB', { hour: '2-digit', hourCycle: 'h23', timeZone }).format(time));
  try {
    return hour(timezone);
  } catch {
    return hour('Asia/Shanghai');
  }
}

/**
 * Returns the host of the café from six in the morning, of the bar from six in the evening, by the member's time
 * zone.
 */
export function hostAt(time: Date, context?: Partial<VenueContext> | null): Host {
  const { timezone, mode_override } = context ?? {};
  if (mode_override === 'day' || mode_override === 'night') return HOSTS[mode_override];
  const hour = hourIn(String(timezone || 'Asia/Shanghai'), time);
  return HOSTS[hour >= 6 && hour < 18 ? 'day' : 'night'];
}
