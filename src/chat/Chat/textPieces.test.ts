/*
 * Checks which links piecesOf finds in Chinese and English text, and that its running time stays
 * small on long input.
 */
import { piecesOf } from './textPieces';

const linksIn = (text: string) =>
  piecesOf(text)
    .filter(({ isURL }) => isURL)
    .map(({ word }) => word);

// The last two rows expect no link: 1.5 and v2.1 lack a final label of letters, 300 is above 255,
// and the @ rules out both halves of the mail address.
test.each([
  ['资料在 kinmora.example/plan?id=3&b=1，先看看', ['kinmora.example/plan?id=3&b=1']],
  ['HTTPS://Docs.Example.com:8080/a(1).pdf', ['HTTPS://Docs.Example.com:8080/a(1).pdf']],
  ['（见 example.com/a_(b)）和 (example.com/c)', ['example.com/a_(b)', 'example.com/c']],
  ['看www.a-b.cn。再看 192.168.1.20/x。', ['www.a-b.cn', '192.168.1.20/x']],
  ['See example.com, then www.example.org/a/.', ['example.com', 'www.example.org/a/']],
  ['见这里...www.example.com', ['www.example.com']],
  ['估值 1.5 亿，v2.1 下周发，嗯...ok', []],
  ['300.1.1.1，邮箱 lin.zhixia@kinmora.example', []],
])('the links in "%s"', (text, links) => {
  expect(linksIn(text)).toEqual(links);
  expect(
    piecesOf(text)
      .map(({ word }) => word)
      .join(''),
  ).toBe(text);
});

test.each([
  ['letters', 'a'],
  ['numbers with dots', '1.'],
  ['labels with dots', 'a-.'],
  ['slashes', 'a.cn/'],
])('a text of 200,000 %s doesn’t block the app', (_, part) => {
  // Only this process's own time counts, so other work on the machine can't fail the test.
  const start = process.cpuUsage();
  // repeat drops the fraction of its count, so 'a-.' is repeated 66,666 times.
  piecesOf(part.repeat(200_000 / part.length));
  // cpuUsage counts microseconds, so the limit is 500 ms.
  expect(process.cpuUsage(start).user / 1000).toBeLessThan(500);
});
