/*
 * Checks what `cleanHtml` leaves of pasted HTML, comparing the exact output, so the order of
 * attributes and the spaces count too.
 */
import { cleanHtml } from './clean.web';

// In the word processor's row the `div` goes because it holds blocks, the weight of 700 becomes a
// `b`, `o:p` is dropped with its text and the heading turns into a bold paragraph. In the table's
// row each cell leaves a space behind it, hence the one before the closing tag.
test.each([
  ['a script', '<p onclick="x()">好<script>alert(1)</script><img src=x onerror=alert(1)></p>', '<p>好</p>'],
  [
    'links that are scripts',
    '<p><a href="javascript:x()">点</a><a href="https://a.cn" target=x>看</a></p>',
    '<p>点<a href="https://a.cn">看</a></p>',
  ],
  [
    'what a word processor writes',
    '<style>p{}</style><div><p class=MsoNormal style="text-align:center;color:red"><span style="font-weight:700">标题</span><o:p>x</o:p></p><h2>小节</h2></div>',
    '<p style="text-align: center;"><b>标题</b></p><p><b>小节</b></p>',
  ],
  [
    'what an office suite on the web writes',
    '<b style="font-weight:normal"><p><span style="font-style:italic;text-decoration:line-through">旧</span></p></b>',
    '<p><i><s>旧</s></i></p>',
  ],
  ['a table', '<table><tr><td>一</td><td>二</td></tr></table>', '<p>一 二 </p>'],
  [
    'pictures of another device',
    '<img src="file:///a.png"><img src="https://a.cn/b.png" onload=x>',
    '<img src="https://a.cn/b.png" alt="" width="80%">',
  ],
  ['a paragraph without a word', '<p><br></p>&nbsp;\u200b', ''],
])('an article keeps its text and leaves out %s', (_, html, expected) =>
  expect(cleanHtml(html)).toBe(expected),
);
