/*
 * Pins the order and the limits of the checks in `problemOf`, and which optional fields
 * `requestBody` sends.
 */
import { type Draft, problemOf, requestBody } from './application';

const draft: Draft = { text: ' 找一位懂销售的人 ', days: ['2026-03-05', '2026-03-03'] };
const film = (duration?: number, fileSize = 1) => ({ picked: { url: 'a.mp4', duration, fileSize } });

// The first three rows break a later rule as well, so they fail if the checks change places.
// Exactly 20 seconds and 10M pass, and a missing duration counts as 0.
test.each<[string | undefined, Partial<Draft>]>([
  ['直通车内容不能为空', { text: ' \n', days: [] }],
  ['请选择展示时间', { days: [], ...film(99) }],
  ['视频时长不能超过20秒', film(20.5, 11)],
  ['视频大小不能超过10M', film(20, 10.5)],
  [undefined, film(20, 10)],
  [undefined, film()],
])('%s', (problem, change) => expect(problemOf({ ...draft, ...change })).toBe(problem));

test('the project’s id is sent as a number, and the earlier video is sent unless there is a new one', () => {
  const earlier = { url: 'http://a/old.mp4' };
  expect(requestBody({ ...draft, ideaId: '20001', earlier })).toEqual({
    deliver_dates: ['2026-03-05', '2026-03-03'],
    description: '找一位懂销售的人',
    idea_id: 20001,
    video: 'http://a/old.mp4',
  });
  // The second argument replaces the default, which is the earlier video's address.
  expect(requestBody({ ...draft, earlier }, 'http://a/new.mp4').video).toBe('http://a/new.mp4');
  expect(requestBody(draft)).not.toHaveProperty('video');
});
