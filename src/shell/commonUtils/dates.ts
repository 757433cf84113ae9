/** A day in milliseconds. */
export const DAY = 86_400_000;

/**
 * Splits a text like "2019-06-05 09:00" into the entries of the date and time wheels: 2019, 6, 5, 时间, 9, 00.
 * Returns an empty list for a text of another form.
 */
export function parseDateTime(text: string): string[] {
  const [, year, ...rest] = /^(\d+)-(\d\d)-(\d\d) (\d\d):(\d\d)/.exec(text) ?? [];
  if (!year) return [];
  const [month = '', day = '', hours = '', minutes = ''] = rest.map((part) => part.replace(/^0/, ''));
  return [year, month, day, '时间', hours, minutes === '0' ? '00' : minutes];
}

/**
 * Converts a date of the service, such as "2019-06-05 09:00", to milliseconds since 1970. Returns NaN for any
 * other text.
 */
export const timeOf = (text: string | null | undefined): number =>
  // Some JavaScript engines don't accept a space between date and time.
  Date.parse(text?.trim().replace(/^(\S+) (?=\d)/, '$1T') ?? '');

/** Returns the hours from now until this time. Negative if it is past. */
export const compareDateHourDiff = (text: string) => (timeOf(text) - Date.now()) / 3_600_000;

export const compareStartTimeNowTime = (text: string) => timeOf(text) > Date.now();

export const compareStartTimeEndTime = (start: string, end: string) => timeOf(end) > timeOf(start);

/** Whether a date, such as the end of a membership, is in the future. */
export function compareDate(text: string | null | undefined): boolean {
  const time = timeOf(text);
  if (text && Number.isNaN(time)) console.warn(`Can't read the date "${text}"`);
  return time >= Date.now();
}

/** Whether the first year isn't after the last one. */
export const compareStartEnd = (start: string | number, end: string | number) =>
  end === '至今' || Number(end) >= Number(start);
