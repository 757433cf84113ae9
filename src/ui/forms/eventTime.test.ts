/*
 * Checks that the wheels for an event's time correct impossible days and write zero as "00", and
 * that the default time is one they accept.
 */
import { eventTimeWheels, nextQuarter } from './eventTime';

/**
 * Limits the year column to 2024 and 2025, whatever the day of the test run.
 */
const now = new Date(2024, 0, 1);

it.each([
  ['29 days in a leap year', ['2024', '2', '31'], '29'],
  ['28 in another', ['2025', '2', '31'], '28'],
  ['30 in April', ['2024', '4', '31'], '30'],
  ['31 in March', ['2024', '3', '31'], '31'],
])('corrects the day: %s', (_, date, day) => {
  expect(eventTimeWheels([...date, '时间', '9', '00'], now).values[2]).toBe(day);
});

it('shows midnight and the full hour as "00"', () => {
  expect(eventTimeWheels(['2024', '5', '6', '时间', '0', '00'], now).values).toEqual([
    '2024',
    '5',
    '6',
    '时间',
    '00',
    '00',
  ]);
});

it.each([
  [new Date(2024, 4, 6, 9, 1), ['2024', '5', '6', '时间', '9', '15']],
  [new Date(2024, 4, 6, 9, 30), ['2024', '5', '6', '时间', '9', '30']],
  [new Date(2024, 4, 6, 9, 46), ['2024', '5', '6', '时间', '10', '00']],
  [new Date(2024, 11, 31, 23, 50), ['2025', '1', '1', '时间', '00', '00']],
])('starts at the next quarter of an hour after %s', (time, values) => {
  expect(nextQuarter(time)).toEqual(values);
  // The wheels must keep the default as it is. For 23:50 on 31 December, the minutes become 60,
  // which `Date` carries over into the new year.
  expect(eventTimeWheels(values, time).values).toEqual(values);
});
