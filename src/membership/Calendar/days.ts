import { twoDigits } from '../../shell/commonUtils/dayText';
import type { ThroughTrainTicketRecord } from '../../store/records/payment';
import { listOf } from '../../store/request';

const MOST_DAYS = 3;

const NAMES = ['一', '二', '三', '四', '五', '六', '七', '八', '九', '十', '十一', '十二'];
export const WEEKDAYS = ['日', '一', '二', '三', '四', '五', '六'] as const;

interface Month {
  /** Such as "三月 2026". */
  title: string;
  /** Number of empty cells before the first day. */
  offset: number;
  /** Such as "2026-03-01". */
  days: string[];
}

/** Returns the month of `today` and the following ones. */
export function monthsFrom(today: Date, count: number): Month[] {
  return Array.from({ length: count }, (_, index) => {
    const first = new Date(today.getFullYear(), today.getMonth() + index, 1);
    const year = first.getFullYear();
    const month = first.getMonth();
    const length = new Date(year, month + 1, 0).getDate();
    return {
      title: `${NAMES[month]}月 ${year}`,
      offset: first.getDay(),
      days: Array.from({ length }, (_, day) => `${year}-${twoDigits(month + 1)}-${twoDigits(day + 1)}`),
    };
  });
}

type Booked = Pick<
  ThroughTrainTicketRecord,
  'starting_date' | 'coming_booked_dates' | 'coming_booked_dates_with_avatar' | 'own_booked_dates'
>;

interface PlaceOn {
  free: boolean;
  past?: boolean;
  /** The picture of the member who has booked the day. */
  avatar?: string;
  /** Whether that is the member who is signed in. */
  own?: boolean;
}

/** Returns whether a day can be chosen, or else why not. */
export function placeOn(day: string, booked: Booked): PlaceOn {
  // Dates in this form can be compared as texts.
  if (day < booked.starting_date) return { free: false, past: true };
  const avatar = booked.coming_booked_dates_with_avatar?.[day];
  const own = listOf(booked.own_booked_dates).includes(day);
  return { free: !own && !avatar && !listOf(booked.coming_booked_dates).includes(day), avatar, own };
}

/** Whether a chosen day can still be sent: it is free, or this member has booked it. */
export function canKeep(day: string, booked: Booked): boolean {
  const { free, own } = placeOn(day, booked);
  return free || !!own;
}

/** Adds a day at the end or removes it. Returns nothing if the most days are chosen already. */
export function toggled(days: readonly string[], day: string): string[] | undefined {
  if (days.includes(day)) return days.filter((one) => one !== day);
  return days.length < MOST_DAYS ? [...days, day] : undefined;
}
