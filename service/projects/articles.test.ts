/** @jest-environment node */
import { fetchDraft, postArticle } from '../../src/store/actions/articleActions';
import * as moments from '../../src/store/actions/momentActions';
import { startAs } from '../../test/service';
import { cleanArticle, plain } from './articleHtml';

// The expected strings are in the form in which the library writes HTML, so a picture ends with "
// />". The link to "//a.cn" loses its address because addresses without a scheme are refused, and
// the picture with a "data:" address stays as a bare tag. Text inside a removed tag is kept, such
// as "y" in the svg, but that of a script goes with it.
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

// The `<br>` and the `</li>` after it make two line breaks, and the empty line between them is
// dropped.
test('the feed shows the text and the pictures of an article', () => {
  expect(plain('<p><b>一</b> &amp; 二</p><ul><li>三<br></li></ul><img src="https://a.cn/b.png" />')).toEqual({
    text: '一 & 二\n三',
    photos: ['https://a.cn/b.png'],
  });
});

// The draft has to come back unchanged, so the body is written just as the cleaner would write it,
// with " />".
test('an article is kept as a draft and becomes a moment when it is published', async () => {
  const { send, other } = await startAs();
  const article = { title: '第一周', body: '<p>三家工厂<br />都试了</p><img src="http://a/1.png" />' };
  await send(postArticle({ ...article, is_draft: true }));
  expect(await send(fetchDraft())).toEqual({ title: article.title, draft: article.body });
  await send(postArticle({ ...article, is_draft: false }));
  expect(await send(fetchDraft())).toEqual({});
  expect(
    (await other(moments.fetchMoments({ paginate: { page: 1, per: 50 }, type: 'Article' }))).data![0],
  ).toMatchObject({
    text: '第一周\n三家工厂\n都试了',
    images: ['http://a/1.png'],
  });
});
