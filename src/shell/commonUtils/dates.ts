/**
 * The parts of "2019-06-05 09:00" as the date-and-time wheels show them: 2019, 6, 5, 时间, 9, 00.
 * A text of another form has none.
 */
export function parseDateTime(text: string): string[] {
  const [, year, ...rest] = /^(\d+)-(\d\d)-(\d\d) (\d\d):(\d\d)/.exec(text) ?? [];
  if (!year) return [];
  const [month = '', day = '', hours = '', minutes = ''] = rest.map((part) => part.replace(/^0/, ''));
  return [year, month, day, '时间', hours, minutes === '0' ? '00' : minutes];
}

/**
 * The time that a date of the service means, such as "2019-06-05 09:00", in milliseconds since 1970.
 * Not a number for any other text.
 */
export const timeOf = (text: string | null | undefined): number =>
  // Not every engine reads a date and a time with a blank between them.
  Date.parse(text?.trim().replace(/^(\S+) (?=\d)/, '$1T') ?? '');

/** Hours from now until then; negative once it is past. */
export const compareDateHourDiff = (text: string) => (timeOf(text) - Date.now()) / 3_600_000;

export const compareStartTimeNowTime = (text: string) => timeOf(text) > Date.now();

export const compareStartTimeEndTime = (start: string, end: string) => timeOf(end) > timeOf(start);

/** Whether a date, such as the end of a membership, still lies ahead. */
export function compareDate(text: string | null | undefined): boolean {
  const time = timeOf(text);
  if (text && Number.isNaN(time)) console.warn(`Can't read the date "${text}"`);
  return time >= Date.now();
}

/** Whether the years of an experience are in order. */
export const compareStartEnd = (start: string | number, end: string | number) =>
  end === '至今' || Number(end) >= Number(start);
