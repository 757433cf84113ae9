import { cleanArticle, plain } from './articleHtml';

test.each([
  ['<p onmouseover="x()">好</p><script>x()</script>', '<p>好</p>'],
  [
    '<a href="javascript:x()">点</a><a href="//a.cn">看</a><a href="https://a.cn" target="_top">读</a>',
    '<a>点</a><a>看</a><a href="https://a.cn">读</a>',
  ],
  ['<p style="text-align:center;background:url(//a.cn)">中</p>', '<p style="text-align:center">中</p>'],
  [
    '<img src="data:text/html,x" onerror="x()"><img src="https://a.cn/b.png" width="80%">',
    '<img /><img src="https://a.cn/b.png" width="80%" />',
  ],
  ['<iframe src="https://a.cn"></iframe><form action="/x"><input></form><svg><g>y</g></svg>', 'y'],
])('a published article can’t run code: %s', (html, expected) => expect(cleanArticle(html)).toBe(expected));

test('the feed shows the text and the pictures of an article', () => {
  expect(plain('<p><b>一</b> &amp; 二</p><ul><li>三<br></li></ul><img src="https://a.cn/b.png" />')).toEqual({
    text: '一 & 二\n三',
    photos: ['https://a.cn/b.png'],
  });
});
