/** @jest-environment node */
import { createHmac } from 'node:crypto';
import { AliyunOSSModule } from './AliyunOSSModule';
import { AttachmentFileModule } from './AttachmentFileModule';

const local = (text: string) => URL.createObjectURL(new Blob([text]));

test.each([
  ['abc', '616263', 'ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad'],
  ['', '', 'e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855'],
])('the head and the hash of "%s"', async (text, head, hash) => {
  const uri = local(text);
  expect(await AttachmentFileModule.readHeadBytes(uri, 64)).toBe(head);
  expect(await AttachmentFileModule.sha256(uri)).toBe(hash);
  expect(await AttachmentFileModule.sha256Text(text)).toBe(hash);
});

test('the head ends after as many bytes as were asked for', async () => {
  expect(await AttachmentFileModule.readHeadBytes(local('x'.repeat(100_000)), 4)).toBe('78787878');
});

describe('object storage', () => {
  const readLocal = globalThis.fetch;
  const sent: { url: string; init: RequestInit }[] = [];
  let status = 200;
  beforeEach(() => {
    sent.length = 0;
    globalThis.fetch = async (url, init) => {
      if (String(url).startsWith('blob:')) return readLocal(url, init);
      sent.push({ url: String(url), init: init! });
      return new Response(null, { status });
    };
  });
  afterAll(() => {
    globalThis.fetch = readLocal;
  });

  const credentials = { accessKeyId: 'id', accessKeySecret: 'secret', securityToken: 'token' };
  const object = { bucket: 'photos', key: 'user/7/一 张.jpg', contentType: 'image/jpeg' };

  test.each([
    ['oss.example.com', 'https://photos.oss.example.com/user/7/%E4%B8%80%20%E5%BC%A0.jpg'],
    ['http://127.0.0.1:8080', 'http://127.0.0.1:8080/photos/user/7/%E4%B8%80%20%E5%BC%A0.jpg'],
  ])('a file put at %s is signed with the temporary credentials', async (endpoint, address) => {
    status = 403;
    const answer = await AliyunOSSModule.stsPutObject({
      endpoint,
      ...object,
      ...credentials,
      uri: local('1'),
    });
    expect(answer).toEqual({ status: 403 });
    const { url, init } = sent[0]!;
    const headers = init.headers as Record<string, string>;
    const date = headers['x-oss-date'];
    const text = `PUT\n\nimage/jpeg\n${date}\nx-oss-date:${date}\nx-oss-security-token:token\n/photos/user/7/一 张.jpg`;
    expect(url).toBe(address);
    expect(headers.Authorization).toBe(
      `OSS id:${createHmac('sha1', 'secret').update(text).digest('base64')}`,
    );
  });

  test('a refused upload rejects, also without a set-up', async () => {
    await expect(AliyunOSSModule.uploadFile('photos', 'a.jpg', local('1'), 'image/jpeg')).rejects.toThrow();
    await AliyunOSSModule.setupWithSTS('id', 'secret', 'token', 'oss.example.com');
    status = 500;
    await expect(AliyunOSSModule.uploadFile('photos', 'a.jpg', local('1'), 'image/jpeg')).rejects.toThrow();
    status = 200;
    await AliyunOSSModule.uploadFile('photos', 'a.jpg', local('1'), 'image/jpeg');
  });
});
