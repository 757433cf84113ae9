/** Converts 7 to "07". */
export const twoDigits = (part: number | string) => String(part).padStart(2, '0');

/** Returns the local date in the service's form, such as "2019-06-05". */
export const dayText = (date: Date) =>
  [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join('-');
