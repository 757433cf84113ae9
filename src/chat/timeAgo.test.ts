/*
 * Checks timeAgo with a fixed present of 1e12 ms, so the clock has no influence; negative ages lie
 * in the future.
 */
import { timeAgo } from './timeAgo';

const SECOND = 1000;
const HOUR = 3600 * SECOND;
const DAY = 24 * HOUR;

test.each([
  [9.9 * SECOND, '刚刚'],
  [10 * SECOND, '10 秒前'],
  [61 * 60 * SECOND, '1 小时前'],
  [7 * DAY - 1, '6 天前'],
  [30 * DAY, '4 周前'],
  [31 * DAY, '1 个月前'],
  [364 * DAY, '11 个月前'],
  [800 * DAY, '2 年前'],
  [-5 * SECOND, '片刻后'],
  [-3 * HOUR, '3 小时后'],
])('%d ms ago reads %s', (age, text) => {
  expect(timeAgo(1e12 - age, 1e12)).toBe(text);
});
