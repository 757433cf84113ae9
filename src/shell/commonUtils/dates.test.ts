/*
 * Checks how the date helpers split, compare and measure the service's date texts. Cases that
 * depend on the present run under a clock fixed at a local noon, so their results are exact
 * numbers. The others need no clock.
 */
import {
  compareDate,
  compareDateHourDiff,
  compareStartEnd,
  compareStartTimeEndTime,
  compareStartTimeNowTime,
  parseDateTime,
} from '.';

// Leading zeros go, so "00:05" gives "0" and "5", but full hours keep "00" as their minutes. A
// text of another form gives an empty list.
test.each([
  ['2019-06-05 09:00', ['2019', '6', '5', '时间', '9', '00']],
  ['2019-12-10 10:30:59', ['2019', '12', '10', '时间', '10', '30']],
  ['2019-10-20 00:05', ['2019', '10', '20', '时间', '0', '5']],
  ['明天上午', []],
])('the parts of %s', (text, parts) => expect(parseDateTime(text)).toEqual(parts));

describe('at noon of 1 March 2026', () => {
  // Months count from 0, so 2 is March.
  beforeAll(() => void jest.useFakeTimers({ now: new Date(2026, 2, 1, 12) }));
  afterAll(() => void jest.useRealTimers());

  test.each([
    ['2026-03-01 13:30', 1.5],
    ['2026-02-28 12:00', -24],
  ])('%s is %d hours away', (text, hours) => {
    expect(compareDateHourDiff(text)).toBe(hours);
    expect(compareStartTimeNowTime(text)).toBe(hours > 0);
  });

  // A date alone is read as midnight UTC, one with a time as local time.
  test.each([
    ['2026-03-02', true],
    ['2026-03-01T12:00:01', true],
    ['2026-03-01 11:59', false],
    ['2025-12-31', false],
    [undefined, false],
  ])('whether %s is in the future', (text, ahead) => expect(compareDate(text)).toBe(ahead));

  test('an unreadable date counts as past, and the console shows a warning', () => {
    const warn = jest.spyOn(console, 'warn').mockImplementation();
    expect(compareDate('soon')).toBe(false);
    expect(warn).toHaveBeenCalledWith(expect.stringContaining('soon'));
  });
});

test('the last year can be the same as the first, but an end time must be later than the start', () => {
  // "至今" (until now) passes with any first year.
  expect(compareStartEnd(2015, '至今')).toBe(true);
  expect(compareStartEnd('2015', '2015')).toBe(true);
  expect(compareStartEnd(2015, 2014)).toBe(false);
  expect(compareStartTimeEndTime('2026-03-01 09:00', '2026-03-01 09:00')).toBe(false);
  expect(compareStartTimeEndTime('2026-03-01 09:00', '2026-03-01 09:01')).toBe(true);
});
