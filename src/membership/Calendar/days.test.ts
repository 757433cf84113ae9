/*
 * Checks the pure date rules behind the calendar: how months are laid out, which days are free,
 * and how a choice grows and shrinks.
 */
import { monthsFrom, placeOn, toggled } from './days';

test('the calendar starts with this month and continues into the next year', () => {
  // Month 10 is November. The 30th matters because February has no such day, so counting on from
  // today's date instead of the first would skip to March.
  const months = monthsFrom(new Date(2027, 10, 30), 4);
  expect(months.map(({ title, offset, days }) => [title, offset, days.length, days.at(-1)])).toEqual([
    ['十一月 2027', 1, 30, '2027-11-30'],
    ['十二月 2027', 3, 31, '2027-12-31'],
    ['一月 2028', 6, 31, '2028-01-31'],
    ['二月 2028', 2, 29, '2028-02-29'],
  ]);
});

test.each([
  ['2026-03-13', { free: false, past: true }],
  ['2026-03-14', { free: true, own: false }],
  ['2026-03-15', { free: false, own: false, avatar: 'ye.png' }],
  ['2026-03-20', { free: false, own: false }],
  ['2026-03-21', { free: false, own: true }],
  ['2026-04-01', { free: true, own: false }],
])('whether %s can be chosen: %j', (day, place) => {
  // The 21st is in both lists, so it must come out as the member's own.
  const booked = {
    starting_date: '2026-03-14',
    coming_booked_dates: ['2026-03-20', '2026-03-21'],
    own_booked_dates: ['2026-03-21'],
    coming_booked_dates_with_avatar: { '2026-03-15': 'ye.png' },
  };
  expect(placeOn(day, booked)).toEqual(place);
});

test('days keep the order in which they were chosen, and a fourth one isn’t added', () => {
  const two = toggled(['05'], '03')!;
  expect(two).toEqual(['05', '03']);
  const three = toggled(two, '09')!;
  expect(toggled(three, '01')).toBeUndefined();
  expect(toggled(three, '05')).toEqual(['03', '09']);
});
