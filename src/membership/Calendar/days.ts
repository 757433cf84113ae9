import { twoDigits } from '../../shell/commonUtils/dayText';
import type { ThroughTrainTicketRecord } from '../../store/records/payment';
import { listOf } from '../../store/request';

const MOST_DAYS = 3;

const NAMES = ['一', '二', '三', '四', '五', '六', '七', '八', '九', '十', '十一', '十二'];
export const WEEKDAYS = ['日', '一', '二', '三', '四', '五', '六'] as const;

interface Month {
  /** "三月 2026" */
  title: string;
  /** Empty places before the first day. */
  offset: number;
  /** "2026-03-01" and so on. */
  days: string[];
}

/** The month of this day and the ones after it. */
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
  'starting_date' | 'coming_booked_dates' | 'coming_booked_dates_with_avatar'
>;

/** Whether a day can be chosen; somebody who has it already is shown by a picture. */
export function placeOn(day: string, booked: Booked): { free: boolean; past?: boolean; avatar?: string } {
  // Written like this, days stand in order as texts too.
  if (day < booked.starting_date) return { free: false, past: true };
  const avatar = booked.coming_booked_dates_with_avatar?.[day];
  return { free: !avatar && !listOf(booked.coming_booked_dates).includes(day), avatar };
}

/** Adds a day at the end or takes it away; nothing when there are enough. */
export function toggled(days: readonly string[], day: string): string[] | undefined {
  if (days.includes(day)) return days.filter((one) => one !== day);
  return days.length < MOST_DAYS ? [...days, day] : undefined;
}
