/*
 * Fills in the sign-up form of an event, whose fields the test itself passes to the screen as
 * parameters. The first test goes through each kind of field, sorts the pictures by dragging and
 * reads the answers from the request that the page sends. The second one adds a large photo, types
 * at the same time, and compares the size of the upload with that of the original.
 */
import type { Page } from '@playwright/test';
import sharp from 'sharp';
import type { FormAnswer, FormField } from '../src/store/records/form';
import { addPicture, photo } from './forms';
import { expect, open, test } from './journey';

const form: FormField[] = [
  { title: '公司名称', required: true },
  { title: '现场照片', image: true, required: true, min: 3, max: 9 },
  { title: '所在城市', area: true, required: true },
  { title: '商业计划书', file: true, required: true },
  { title: '参加方式', options: ['线上', '线下'], required: true },
];

/**
 * One digit is enough for the position, because the forms here allow nine pictures at most.
 */
const pictures = (page: Page) => page.getByRole('button', { name: /^第 \d 张图片/ });

test('a member fills in the form of an event, sorts the pictures and signs up', async ({ page, service }) => {
  const event = service.world.events[0]!;
  await open(page, '13800000001', 'EventRegister', { form, sourceId: event.id });
  await page.getByRole('textbox', { name: '公司名称' }).fill('小仓管家');
  await page.getByRole('button', { name: '所在城市' }).click();
  await page.getByRole('slider', { name: '所在城市 1' }).getByText('浙江').click();
  await page.getByRole('slider', { name: '所在城市 2' }).getByText('宁波').click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByRole('button', { name: '所在城市 宁波' })).toBeVisible();
  await page.getByRole('radio', { name: '线下' }).click();

  // Submits too early on purpose: there is no picture yet, and the field asks for three.
  await page.getByRole('button', { name: '提交' }).click();
  await expect(page.getByText('现场照片：未达最少3张')).toBeVisible();
  for (const name of ['cafe', 'team', 'desk']) {
    await addPicture(page, '添加图片', photo(name));
  }
  const sources = () =>
    pictures(page)
      .getByRole('img')
      .evaluateAll((all) => all.map((one) => one.getAttribute('src')));
  const [first, second, third] = await sources();
  // Both places are measured before the drag, since the pictures move during it. The 40 pixels
  // added below put the pointer inside a picture instead of on its corner.
  const from = (await pictures(page).nth(2).boundingBox())!;
  const to = (await pictures(page).nth(0).boundingBox())!;
  await page.mouse.move(from.x + 40, from.y + 40);
  await page.mouse.down();
  // Holding the picture has lifted it above the others.
  await expect(pictures(page).nth(2).locator('..')).toHaveCSS('z-index', '1');
  // Moves in five steps, so that the page gets several move events, as from a finger, and not a
  // single jump.
  await page.mouse.move(to.x + 40, to.y + 40, { steps: 5 });
  await page.mouse.up();
  // The dragged picture is inserted, not swapped: 1, 2, 3 becomes 3, 1, 2, while a swap would give
  // 3, 2, 1.
  await expect.poll(sources).toEqual([third, first, second]);

  await page.getByRole('button', { name: '商业计划书' }).click();
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: '选择本机的 PDF 文件' }).click();
  await (await chooser).setFiles({
    name: '计划书.pdf',
    mimeType: 'application/pdf',
    buffer: Buffer.from('%PDF-1.4'),
  });

  // Uploads go out as POST, as the next test shows, so waiting for PUT finds the request with the
  // answers.
  const sent = page.waitForRequest((request) => request.method() === 'PUT');
  await page.getByRole('button', { name: '提交' }).click();
  const answers = ((await sent).postDataJSON() as { form_data: FormAnswer[] }).form_data;
  expect(answers.map(({ title }) => title)).toEqual([
    '公司名称',
    '所在城市',
    '参加方式',
    '商业计划书',
    '现场照片',
  ]);
  // The pictures are the second field of the form but the fifth answer, because the file and the
  // pictures follow the other answers.
  expect(answers[4]!.answer).toHaveLength(3);
  await expect(page.getByText('报名成功')).toBeVisible();
});

test('a member continues to type while a large photo is added, and a smaller copy of it is sent', async ({
  page,
}) => {
  // Noise hardly compresses, so the JPEG stays large. A plain white picture of this size would be
  // tiny and prove nothing.
  const noise = { type: 'gaussian', mean: 128, sigma: 30 } as const;
  const size = { width: 4000, height: 3000, channels: 3, background: 'white' } as const;
  const buffer = await sharp({ create: { ...size, noise } })
    .jpeg({ quality: 95 })
    .toBuffer();
  const fields: FormField[] = [{ title: '现场照片', image: true, max: 9 }, { title: '公司名称' }];
  await open(page, '13800000001', 'EventRegister', { form: fields, sourceId: 1 });
  const name = page.getByRole('textbox', { name: '公司名称' });
  await page.getByRole('button', { name: '添加图片' }).click();
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: '相册' }).click();
  // `addPicture` would wait until the picture shows. Here the typing has to start while the photo
  // is still being worked on.
  await (await chooser).setFiles({ name: 'large.jpg', mimeType: 'image/jpeg', buffer });
  await name.click();
  // Fifteen letters at 60 ms take about 0.9 seconds. A letter lost or a focus taken away in that
  // time shows in the value below.
  await name.pressSequentially('abcdefghijklmno', { delay: 60 });
  await expect(name).toHaveValue('abcdefghijklmno');
  await expect(pictures(page)).toHaveCount(1);

  const upload = page.waitForRequest(
    (request) => request.method() === 'POST' && /upload/.test(request.url()),
  );
  await page.getByRole('button', { name: '提交' }).click();
  const { requestBodySize } = await (await upload).sizes();
  expect(requestBodySize).toBeLessThan(buffer.length / 2);
});
