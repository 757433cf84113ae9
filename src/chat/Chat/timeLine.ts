import { twoDigits } from '../../shell/commonUtils/dayText';

const HOUR = 3_600_000;

/** The time over a message; nothing within an hour after the message before it. */
export function timeLine(timestamp: number, before?: number): string | undefined {
  if (before !== undefined && timestamp - before <= HOUR) return undefined;
  const date = new Date(timestamp);
  const day = [date.getFullYear(), date.getMonth() + 1, date.getDate()].join('-');
  return `${day} ${date.getHours()}:${twoDigits(date.getMinutes())}`;
}
