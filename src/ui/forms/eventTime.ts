import type { Wheels } from './WheelPicker';

const texts = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, index) => String(from + index));

const MONTHS = texts(1, 12);
const DAYS = texts(1, 31);
/** Midnight is the last hour. */
const HOURS = [...texts(1, 23), '00'];
const MINUTES = ['00', '15', '30', '45'];
/** The fixed text between the date and the time. */
const DIVIDER = '时间';

/** Returns "00" for midnight and the full hour, as the columns contain it. */
const twoZeros = (value: string) => (value === '0' ? '00' : value);

function lastDay(year: number, month: number) {
  if (month === 2) return year % 4 === 0 ? 29 : 28;
  return [4, 6, 9, 11].includes(month) ? 30 : 31;
}

/**
 * Returns the columns and values for year, month, day, "时间", hour and minute. If the month is too short for the
 * day, its last day is used.
 */
export function eventTimeWheels(values: readonly string[], now = new Date()): Wheels {
  const [year = '', month = '', day = '', , hour = '', minute = ''] = values;
  const years = texts(now.getFullYear(), now.getFullYear() + 1);
  const columns = [years, MONTHS, DAYS, [DIVIDER], HOURS, MINUTES];
  const possibleDay = Math.min(Number(day), lastDay(Number(year), Number(month)));
  const wish = [year, month, String(possibleDay), DIVIDER, twoZeros(hour), minute];
  return {
    columns,
    values: wish.map((value, at) => (columns[at]!.includes(value) ? value : columns[at]![0]!)),
  };
}

/** Returns the next full quarter of an hour, the default time of an event. */
export function nextQuarter(now = new Date()): string[] {
  const time = new Date(now);
  time.setMinutes(Math.ceil(now.getMinutes() / 15) * 15);
  return [
    String(time.getFullYear()),
    String(time.getMonth() + 1),
    String(time.getDate()),
    DIVIDER,
    twoZeros(String(time.getHours())),
    twoZeros(String(time.getMinutes())),
  ];
}
