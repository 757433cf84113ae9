import { twoDigits } from '../../shell/commonUtils/dayText';

const HOUR = 3_600_000;

/** Returns the time to show above a message, or undefined if the previous one is less than an hour older. */
export function timeLine(timestamp: number, before?: number): string | undefined {
  if (before !== undefined && timestamp - before <= HOUR) return undefined;
  const date = new Date(timestamp);
  const day = [date.getFullYear(), date.getMonth() + 1, date.getDate()].join('-');
  return `${day} ${date.getHours()}:${twoDigits(date.getMinutes())}`;
}
