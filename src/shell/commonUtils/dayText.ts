/** 7 becomes "07". */
export const twoDigits = (part: number | string) => String(part).padStart(2, '0');

/** The local day in the service's form: "2019-06-05". */
export const dayText = (date: Date) =>
  [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join('-');
