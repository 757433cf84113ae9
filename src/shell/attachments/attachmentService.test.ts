/** @jest-environment node */

import type { Fault } from '../../../service/faults';
import { createService, type Service } from '../../../service/server';
import { AttachmentFileModule } from '../../platform/AttachmentFileModule';
import { settings } from '../../settings';
import { member } from '../member';
import { attachmentService } from './attachmentService';

// A real restart would end the test.
jest.mock('../../platform/restart', () => ({ restart: async () => {} }));

let service: Service;
const [sender, receiver] = ['lin-zhixia', 'ye-qinghe'] as const;
/**
 * The first four bytes, 89504e47, are enough for `photoTypeOf`, so no complete picture is needed.
 */
const pixels = Buffer.from('89504e470d0a1a0a0000000d49484452', 'hex');
const local = (content: Uint8Array<ArrayBuffer>) => URL.createObjectURL(new Blob([content]));

// Each test gets its own service on a free port. The storage hosts must be set to the same origin,
// otherwise the addresses in its answers would be refused as foreign.
beforeEach(async () => {
  service = await createService();
  const origin = await service.http.listen({ port: 0, host: '127.0.0.1' });
  settings.restApi = origin;
  Object.assign(settings.storage, { imageHost: origin, thumbnailHost: origin, endpoint: origin });
  await enter(sender);
});
afterEach(() => {
  // Spies on `stat` would otherwise remain for the next test. The returned promise makes the
  // runner wait until the port is closed.
  jest.restoreAllMocks();
  return service.http.close();
});

/**
 * Tests may change the member midway, so the previous one is signed out first.
 */
async function enter(slug: string) {
  const from = service.world.member(slug);
  await member.forget();
  await member.enter({ token: service.world.signIn(from), id: String(from.id), number: String(from.number) });
}

/**
 * A chat with a member is the target for which the upload also demands a thumbnail.
 */
const send = async () => {
  const recipientNumber = String(service.world.member(receiver).number);
  return attachmentService.upload(await attachmentService.createDraft(local(pixels)), { recipientNumber });
};

/**
 * Faults are matched against the method and path. These three stand for the direct upload, its
 * confirmation and the upload through the service.
 */
const put = /^PUT \/kinmora-staging/;
const complete = /\/complete$/;
const relay = /\/upload$/;

// A failed direct upload and a lost confirmation both lead to asking the service for the row's
// state, from which the upload continues.
test.each<[string, Fault[]]>([
  ['straight into the storage', []],
  ['through the service when the storage refuses it', [{ on: put, status: 403 }]],
  ['through the service when the storage cannot be reached', [{ on: put, drop: true }]],
  ['when the confirmation is lost', [{ on: complete, drop: true }]],
])('a picture arrives %s', async (_, faults) => {
  for (const fault of faults) service.faults.add(fault);
  const { url, thumbnail_url } = await send();
  // The original ends with ".bin" and the thumbnail with ".jpg", yet both must be reported as PNG,
  // because the type is read from the content.
  for (const address of [url!, thumbnail_url!]) {
    const { uri, mime } = await attachmentService.downloadChatImage(address);
    expect(mime).toBe('image/png');
    expect(Buffer.from(await (await fetch(uri)).arrayBuffer())).toEqual(pixels);
  }
});

// Each case ends the upload at a different step. The key "users/1/x" isn't that of a finished
// file, so the row is refused. When both ways are closed, the message carries the status of the
// second, 413. A 500 on confirmation isn't among the failures that may still succeed later, so
// nothing is asked again.
test.each<[string, Fault[], string]>([
  ['the service is away', [{ on: /prepare/, drop: true }], '无法登记附件，请重试'],
  [
    'it is still looking at the same file',
    [{ on: /prepare/, status: 409, body: { error: 'attachment_verifying' } }],
    '附件正在确认，请稍后重试',
  ],
  [
    'it answers for another file',
    [{ on: /prepare/, status: 200, body: { attachment: { id: 1, key: 'users/1/x' } } }],
    '附件响应校验失败',
  ],
  [
    'every way is closed',
    [
      { on: put, status: 403 },
      { on: relay, status: 413 },
    ],
    '附件代传未完成（413），请重试',
  ],
  ['it refuses the file', [{ on: complete, status: 500 }], '附件确认失败，请重试'],
])('the member reads why a picture was not sent when %s', async (_, faults, message) => {
  for (const fault of faults) service.faults.add(fault);
  await expect(send()).rejects.toThrow(message);
});

// Exactly 20 MB would be allowed, so one byte more is the smallest refused size. The text has a
// valid size and fails because its first bytes match no picture type.
test.each([
  ['an empty file', new Uint8Array(), '附件需大于 0 字节且不超过 20 MB'],
  ['a file of 20 MB and a byte', new Uint8Array(20 * 1024 * 1024 + 1), '附件需大于 0 字节且不超过 20 MB'],
  ['a text', new TextEncoder().encode('<svg onload=alert(1)>'), '请选择支持的图片格式'],
])('%s is not sent', async (_, content, message) => {
  await expect(attachmentService.createDraft(local(content))).rejects.toThrow(message);
});

// The first member opens their own file, the second one tries to open a file of somebody else.
test.each(['he-jingchuan', 'lin-zhixia'])(
  'a PDF for the assistant opens for %s as it was, or not at all',
  async (slug) => {
    await enter('he-jingchuan');
    const pdf = new File([Buffer.from('%PDF-1.4 plan')], '商业计划书.PDF');
    // A blob address doesn't reveal the file's name, so `stat` has to supply it. The ending in
    // capitals checks that extensions are compared in lower case.
    jest.spyOn(AttachmentFileModule, 'stat').mockResolvedValue({ size: pdf.size, name: pdf.name });
    const draft = await attachmentService.createDraft(URL.createObjectURL(pdf), false);
    const row = await attachmentService.upload(draft);
    expect(row.key).toMatch(/assistant\/main\/.*\.pdf$/);
    // Uploading the same draft again sends no request.
    service.faults.add({ on: /./, times: 1, drop: true });
    // `toBe` demands the very same row object, which the draft has kept. Any request would have
    // been dropped and made this fail.
    expect(await attachmentService.upload(draft)).toBe(row);
    // The fault is still unused at this point and would otherwise hit the next request.
    service.faults.clear();
    await enter(slug);
    const opened = attachmentService.download(row.id);
    if (slug !== 'he-jingchuan') return expect(opened).rejects.toThrow('附件不可用或已无查看权限');
    const { uri, ...file } = await opened;
    expect(file).toEqual({ name: '商业计划书.PDF', mime: 'application/pdf' });
    expect(await (await fetch(uri)).text()).toBe('%PDF-1.4 plan');
  },
);

test('a downloaded file with a wrong checksum isn’t opened', async () => {
  await enter('he-jingchuan');
  const { id } = await attachmentService.upload(await attachmentService.createDraft(local(pixels)));
  const body = { text: 'another file' };
  // The pattern matches only the request for the file itself. The row, fetched from another path,
  // arrives unchanged with the true size and checksum.
  service.faults.add({ on: /^GET \/users\/.*assistant/, status: 200, body });
  await expect(attachmentService.download(id)).rejects.toThrow('附件下载或完整性校验失败，请重试');
});

// A leading dot starts no extension, so ".pdf" has no type. "a/b.pdf" passes that check and is
// stopped by the slash in its name.
test.each([
  ['tool.exe', '不支持此附件格式'],
  ['.pdf', '不支持此附件格式'],
  ['a/b.pdf', '附件文件名不可用'],
])('the document "%s" is not sent', async (name, message) => {
  jest.spyOn(AttachmentFileModule, 'stat').mockResolvedValue({ size: 1, name });
  await expect(attachmentService.createDraft(local(pixels), false)).rejects.toThrow(message);
});

// The test service itself uses "http" and is accepted elsewhere because it is one of our own
// hosts.
test('pictures on other hosts are only loaded with encryption', async () => {
  await expect(attachmentService.downloadChatImage('http://pictures.example/1.png')).rejects.toThrow(
    '图片不可用',
  );
});
