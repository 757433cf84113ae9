/*
 * Checks the two steps before an event is sent: finding the first mistake in a form and building
 * the request from it.
 */
import { type EventForm, mistakeIn, requestBody } from './eventForm';

/**
 * Written without a zone, so it is local time like the times in the form. Being fixed, it keeps
 * the results independent of the clock.
 */
const NOW = new Date('2026-03-01T12:00').getTime();
/**
 * Valid, but right at the limits: 50 characters of description and three pictures.
 */
const form: EventForm = {
  title: ' 周四晚饭 ',
  location: '江苏 苏州',
  max_users: '30',
  max_ideas: '3',
  start_at: '2026-03-05 19:00',
  end_at: '2026-03-05 21:30',
  venue_name: '恒越车间',
  venue_address: '织梭路 6 号',
  selectedTags: ['餐饮'],
  description: '长'.repeat(50),
  choosedImages: ['https://a/1.png', 'blob:http://a/2', 'blob:http://a/3'],
};

// Each case changes the valid form. A start equal to NOW already counts as over, and the short
// text has 51 characters with its blanks but 49 without.
test.each<[string, Partial<EventForm>, string | undefined]>([
  ['nothing is wrong', {}, undefined],
  ['a title of blanks', { title: '  ' }, '活动名称不能为空'],
  ['the first of two mistakes', { max_users: undefined, max_ideas: undefined }, '活动人数不能为空'],
  ['a start that is over', { start_at: '2026-03-01 12:00' }, '开始时间应晚于当前时间'],
  ['an end with the start', { end_at: '2026-03-05 19:00' }, '结束时间应晚于开始时间'],
  ['blanks around a short text', { description: ` ${'短'.repeat(49)} ` }, '活动介绍50~150字'],
  ['too few pictures', { choosedImages: ['a', 'b'] }, '场地图片不能少于3张'],
])('%s', (_, changes, mistake) => expect(mistakeIn({ ...form, ...changes }, NOW)).toBe(mistake));

test('new pictures keep their position among the old ones, and the province is left out', () => {
  // Only the device's pictures are in the map; the first one is on the web already and must keep
  // its address.
  const uploaded = new Map([
    ['blob:http://a/2', 'https://a/2.png'],
    ['blob:http://a/3', 'https://a/3.png'],
  ]);
  expect(requestBody(form, uploaded)).toMatchObject({
    title: '周四晚饭',
    city: '苏州',
    venue_detail: [1, 2, 3].map((name, position) => ({ url: `https://a/${name}.png`, position })),
  });
  // Without a space the whole text is the city.
  expect(requestBody({ ...form, location: '上海' }, uploaded).city).toBe('上海');
});
