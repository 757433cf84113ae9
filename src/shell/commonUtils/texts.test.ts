/*
 * Feeds accepted and rejected samples to the text helpers of this folder. The validators must
 * answer with a plain true or false, while the helpers for blanks are compared with the exact text
 * they return.
 */
import {
  replaceSpaceBeginEnd,
  replaceSpaceNewLine,
  stringIsEmpty,
  tidyBlanks,
  validateCompany,
  validateEmail,
  validateJob,
  validateName,
  validateTag,
  validateURL,
  validateWechat,
} from '.';

describe.each([
  [
    'validateName',
    validateName,
    ['李 明', '林知夏_01', '一二三四五六七八九十一二三四五'],
    ['明', '李.明', '一二三四五六七八九十一二三四五六', ''],
  ],
  ['validateTag', validateTag, ['后端', 'AI', ' 数据 安全 '], ['a_b', '一二三四五六', ' ']],
  ['validateCompany', validateCompany, ['木石科技（杭州）', 'Mu-Shi (HZ)'], ['A&B', '木石.科技', '木']],
  ['validateJob', validateJob, ['技术合伙人', 'CTO'], ['技术/产品', 'C']],
  ['validateWechat', validateWechat, ['lin-zx_01'], ['lin zx', 'abcd', '林知夏林知夏']],
  ['validateURL', validateURL, ['https://kinmora.example/林'], ['a?b=1', 'ab', `${'a'.repeat(31)}`]],
  [
    'validateEmail',
    validateEmail,
    ['lin.zhi@mail.example.com', '"林 知夏"@a.cn', 'a@[127.0.0.1]'],
    ['lin..zhi@a.cn', 'lin@localhost', 'lin@a.b', 'lin@a.cn ', ''],
  ],
])('%s', (_, validate, good, bad) => {
  test.each(good)('accepts "%s"', (text) => expect(validate(text)).toBe(true));
  test.each(bad)('rejects "%s"', (text) => expect(validate(text)).toBe(false));
});

test('all kinds of white space are removed', () => {
  const blank = ' \t\n\u00a0\u3000\ufeff\u2028';
  expect(stringIsEmpty(blank)).toBe(true);
  expect(replaceSpaceBeginEnd(`${blank}李 明${blank}`)).toBe('李 明');
  expect(replaceSpaceNewLine(`${blank}李 明${blank}`)).toBe('李明');
  expect(stringIsEmpty(undefined)).toBe(true);
});

// In 'cities. Sold' the blank follows a full stop, not a letter or digit, so it disappears. The
// blank at the start has no left neighbour and goes the same way.
test.each([
  ['  Led a\n\nteam \u3000 of 12  ', 'Led a team of 12'],
  ['负责 产品\n与 增长，用 React Native 开发', '负责产品与增长，用React Native开发'],
  ['two cafés in 2 cities. Sold both', 'two cafés in 2 cities.Sold both'],
  [undefined, ''],
])('only Latin words and numbers stay apart in a description: %j', (typed, stored) =>
  expect(tidyBlanks(typed)).toBe(stored),
);
