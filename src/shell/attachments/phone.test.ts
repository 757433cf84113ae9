/** @jest-environment node */
import { createHash } from 'node:crypto';
import { NativeModules } from 'react-native';
import type { Service } from '../../../service/server';
import { startService } from '../../../test/service';
import { settings } from '../../settings';
import { member } from '../member';

const sha256 = (content: string | Buffer) => createHash('sha256').update(content).digest('hex');

/** Stands in for a phone's native modules, whose files have `content:` addresses. */
function fakePhone() {
  // Files by address. Downloads are added here, so that their checksum can be read afterwards like
  // that of a picked file.
  const files = new Map<string, { name: string; content: Buffer }>();
  const calls: string[] = [];
  // The value is complete before this runs, so an upload through the service is only noted after
  // its answer has arrived.
  const noted = <Value>(name: string, value: Value): Value => {
    calls.push(name);
    return value;
  };
  const file = (uri: string) => files.get(uri)!;
  NativeModules.AttachmentFileModule = {
    stat: async (uri: string) => ({ size: file(uri).content.length, name: file(uri).name }),
    readHeadBytes: async (uri: string, count: number) => file(uri).content.subarray(0, count).toString('hex'),
    sha256: async (uri: string) => sha256(file(uri).content),
    sha256Text: async (text: string) => sha256(text),
    async download(url: string, _options: object, name: string) {
      const content = Buffer.from(await (await fetch(url)).arrayBuffer());
      // The address is made from the name, which lets the test predict where a download ends up.
      files.set(`content:${name}`, { name, content });
      return { uri: `content:${name}`, size: content.length };
    },
  };
  NativeModules.AliyunOSSModule = {
    // Always refuses, so each upload has to go on through the service.
    stsPutObject: async ({ bucket, contentType }: Record<string, string>) =>
      noted(`put ${bucket} ${contentType}`, { status: 403 }),
    // Builds a real form and sends it to the test service, so the field names, headers and encoded
    // file name are checked by its answer.
    async relayUpload({ url, uri, headers, fieldName, filename, contentType, textField }: Relay) {
      const form = new FormData();
      for (const [name, text] of Object.entries(textField)) form.append(name, text);
      form.append(fieldName, new Blob([Uint8Array.from(file(uri).content)], { type: contentType }), filename);
      const answer = await fetch(url, { method: 'POST', headers, body: form });
      return noted(`relay ${filename}`, { status: answer.status, body: await answer.text() });
    },
  };
  return { files, calls };
}

interface Relay {
  url: string;
  uri: string;
  headers: Record<string, string>;
  fieldName: string;
  filename: string;
  contentType: string;
  textField: Record<string, string>;
}

const phone = fakePhone();
/**
 * Loaded with `require` because imports run before the rest of the file. The native modules have
 * to be in place before the attachment service is loaded.
 */
const { attachmentService } = require('./attachmentService') as typeof import('./attachmentService');
let service: Service;

beforeEach(async () => {
  ({ service } = await startService());
  const origin = await service.http.listen({ port: 0, host: '127.0.0.1' });
  settings.restApi = origin;
  Object.assign(settings.storage, { imageHost: origin, thumbnailHost: origin, endpoint: origin });
  const me = service.world.member('he-jingchuan');
  await member.enter({ token: service.world.signIn(me), id: String(me.id), number: String(me.number) });
});

// The photo's name says HEIC but its content is PNG. It must be sent and come back as "image.png",
// while the document keeps its name with the space.
test.each([
  ['a document', '报价 单.pdf', '%PDF-1.4', false, '报价 单.pdf', 'application/pdf'],
  ['a photo', 'IMG_1.HEIC', '\x89PNG', true, 'image.png', 'image/png'],
])('%s is sent with the phone’s own modules, also if the storage refuses it', async (...given) => {
  const [, name, content, isPhoto, shown, mime] = given;
  // Both cases share one phone, so the calls of the previous case are removed.
  phone.calls.length = 0;
  // "latin1" stores "\x89" as the single byte 89. UTF-8 would make two bytes of it, and the
  // picture wouldn't be recognised.
  phone.files.set('content:1', { name, content: Buffer.from(content, 'latin1') });
  const draft = await attachmentService.createDraft('content:1', isPhoto);
  const { id } = await attachmentService.upload(draft);
  // The order matters: one attempt at the storage, then one through the service.
  expect(phone.calls).toEqual([`put kinmora-staging ${mime}`, `relay ${encodeURIComponent(shown)}`]);
  // `download` compares the size and checksum with the row, so this also shows that the content
  // came back unchanged.
  expect(await attachmentService.download(id)).toEqual({ uri: `content:${shown}`, name: shown, mime });
});
