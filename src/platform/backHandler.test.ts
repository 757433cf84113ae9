/*
 * Checks the order in which handlers are asked, and that the first one that doesn't return false
 * ends the search.
 */
import { goBack, onBack } from './backHandler';

test('Back asks the latest handler first, layers before pages', () => {
  const asked: string[] = [];
  // Without an `answer` the handler returns undefined, which counts as handled.
  const handler = (name: string, answer?: boolean) => () => {
    asked.push(name);
    return answer;
  };
  const ends = [
    onBack(handler('layer'), 'layer'),
    onBack(handler('page')),
    onBack(handler('upper layer', false), 'layer'),
  ];
  expect(goBack()).toBe(true);
  expect(asked.splice(0)).toEqual(['upper layer', 'layer']);

  ends[0]!();
  expect(goBack()).toBe(true);
  expect(asked.splice(0)).toEqual(['upper layer', 'page']);

  ends[1]!();
  expect(goBack()).toBe(false);
});
