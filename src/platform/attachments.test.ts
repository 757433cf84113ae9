/** @jest-environment node */
import { createHmac } from 'node:crypto';
import axios, { type AxiosProgressEvent, type InternalAxiosRequestConfig } from 'axios';
import { AliyunOSSModule } from './AliyunOSSModule';
import { AttachmentFileModule } from './AttachmentFileModule';

/**
 * Gives the text an address that can be read like that of a local file.
 */
const local = (text: string) => URL.createObjectURL(new Blob([text]));

// The head is in hexadecimal, two digits for each byte: "abc" becomes 61, 62, 63. Asking for 64
// bytes of a shorter file returns what there is.
test.each([
  ['abc', '616263', 'ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad'],
  ['', '', 'e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855'],
])('the head and the hash of "%s"', async (text, head, hash) => {
  const uri = local(text);
  expect(await AttachmentFileModule.readHeadBytes(uri, 64)).toBe(head);
  expect(await AttachmentFileModule.sha256(uri)).toBe(hash);
  expect(await AttachmentFileModule.sha256Text(text)).toBe(hash);
});

test('the head contains only the requested number of bytes', async () => {
  expect(await AttachmentFileModule.readHeadBytes(local('x'.repeat(100_000)), 4)).toBe('78787878');
});

describe('object storage', () => {
  let sent: InternalAxiosRequestConfig[];
  let status: number;
  let type: string;
  // The adapter replaces the network and reads `status` and `type` at each request, so a test can
  // change them in between. It also skips the status check of axios's own adapters, so even a 403
  // or 500 arrives as an ordinary answer.
  beforeEach(() => {
    sent = [];
    status = 200;
    type = '';
    axios.defaults.adapter = async (config) => {
      sent.push(config);
      return { data: '', status, statusText: '', headers: { 'content-type': type }, config };
    };
  });

  const credentials = { accessKeyId: 'id', accessKeySecret: 'secret', securityToken: 'token' };
  const object = { bucket: 'photos', key: 'user/7/一 张.jpg', contentType: 'image/jpeg' };

  test.each([
    ['oss.example.com', 'https://photos.oss.example.com/user/7/%E4%B8%80%20%E5%BC%A0.jpg'],
    ['http://127.0.0.1:8080', 'http://127.0.0.1:8080/photos/user/7/%E4%B8%80%20%E5%BC%A0.jpg'],
  ])('a file put at %s is signed with the temporary credentials', async (endpoint, address) => {
    // Here a refusal is returned as a status, while `uploadFile` rejects.
    status = 403;
    const answer = await AliyunOSSModule.stsPutObject({
      endpoint,
      ...object,
      ...credentials,
      uri: local('1'),
    });
    expect(answer).toEqual({ status: 403 });
    const { url, headers, data } = sent[0]!;
    const date = headers['x-oss-date'];
    // The signed path starts with the bucket and has the key unencoded, although the address is
    // encoded and may have the bucket in its host name.
    const text = `PUT\n\nimage/jpeg\n${date}\nx-oss-date:${date}\nx-oss-security-token:token\n/photos/user/7/一 张.jpg`;
    expect(url).toBe(address);
    expect(headers.Authorization).toBe(
      `OSS id:${createHmac('sha1', 'secret').update(text).digest('base64')}`,
    );
    expect([data.type, await data.text()]).toEqual(['image/jpeg', '1']);
  });

  const upload = () => AliyunOSSModule.uploadFile('photos', 'a.jpg', local('1'), 'image/jpeg');

  test('an upload fails if it is refused, if a web page is returned, or without credentials', async () => {
    // Has to come before `setupWithSTS`, because the module keeps the credentials. The next test
    // relies on them as well.
    await expect(upload()).rejects.toThrow();
    await AliyunOSSModule.setupWithSTS('id', 'secret', 'token', 'oss.example.com');
    await upload();
    status = 500;
    await expect(upload()).rejects.toThrow();
    status = 200;
    type = 'text/html; charset=utf-8';
    await expect(upload()).rejects.toThrow();
  });

  test('an upload can take any time while data is being sent, and fails when it stops', async () => {
    jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'] });
    axios.defaults.adapter = async (config) => {
      sent.push(config);
      return new Promise(() => {});
    };
    const seen = jest.fn();
    upload().catch(({ message }) => seen(message));
    // Lets the file be read until the request is out, without moving the clock.
    while (!sent.length) await jest.advanceTimersByTimeAsync(0);
    // Each pause stays below the limit of 15 s, and progress restarts it. So 56 s pass in total
    // without a failure, and only the 15th second after the last progress ends the upload.
    for (let part = 1; part <= 3; part++) {
      await jest.advanceTimersByTimeAsync(14_000);
      sent[0]!.onUploadProgress?.({ progress: part / 4 } as AxiosProgressEvent);
    }
    await jest.advanceTimersByTimeAsync(14_000);
    expect(seen).not.toHaveBeenCalled();
    await jest.advanceTimersByTimeAsync(1000);
    expect(seen).toHaveBeenCalledWith('等待时间太长，请稍后重试');
    jest.useRealTimers();
  });
});
