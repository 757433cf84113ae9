/*
 * Checks `Uploader` against prepared answers instead of a service. Each test calls `answer` first,
 * then uploads, and finally compares the result or the recorded requests in `sent`. `Uploader`
 * remembers uploaded addresses for as long as the module lives, so the tests share that memory,
 * and a test that counts requests needs addresses that no earlier test has uploaded.
 */
import { type Asked, answerSilently } from '../../../test/silent';
import { member } from '../../shell/member';
import { Uploader } from './Uploader';

// Puts the address itself into the form as content and file name, so no real file is needed and a
// test can recognise which file was sent.
jest.mock('../../platform/filePart', () => ({
  appendFile: async (form: FormData, field: string, uri: string, type: string) =>
    form.append(field, new Blob([uri], { type }), uri),
}));

let sent: Asked[];

/** Answers the uploads with these bodies in order. `null` stands for a body that isn't JSON. */
function answer(...bodies: (object | null | undefined)[]) {
  sent = answerSilently(() => {
    // Once the list is used up, `shift` returns undefined, so further requests are answered as if
    // there were no connection.
    const body = bodies.shift();
    return body === undefined ? undefined : { body };
  });
}

beforeEach(() => member.enter({ token: 'T', id: '1', number: '1' }));

it('sends a file with its content type and the member’s token', async () => {
  answer({ url: 'https://files/1' });
  expect(await Uploader.uploadVideo('file:///a.mp4')).toEqual({ url: 'https://files/1' });
  const [{ data, token }] = sent as [Asked];
  expect((data as FormData).get('file')).toMatchObject({ name: 'file:///a.mp4', type: 'video/mp4' });
  expect(token).toBe('Bearer T');
});

it.each<[string, object | null | undefined, string]>([
  ['a refusal', { error: '图片太大' }, '图片太大'],
  ['a refusal that only informs', { info: '请稍后再试' }, '请稍后再试'],
  ['an answer without an address', {}, '上传失败，请检查网络后重试'],
  ['an answer that is not JSON', null, '上传失败，请检查网络后重试'],
  ['no connection', undefined, '上传失败，请检查网络后重试'],
])('reports %s as a failure', async (_, body, error) => {
  answer(body);
  expect(await Uploader.uploadImage('a')).toEqual({ error });
});

it('sends nothing for a guest', async () => {
  await member.leave();
  answer();
  expect(await Uploader.uploadImage('a')).toEqual({ error: '请先登录' });
  expect(sent).toEqual([]);
});

describe('a list of pictures', () => {
  it('is uploaded in order', async () => {
    answer({ url: '1' }, { url: '2' });
    expect(await Uploader.uploadImages(['a', 'b'])).toEqual({ urls: ['1', '2'] });
  });

  it('stops at the first failure', async () => {
    answer({ url: '1' }, { error: '坏图' }, { url: '3' });
    expect(await Uploader.uploadImages(['c', 'd', 'e'])).toEqual({ error: '坏图' });
    // The requests for 'c' and 'd' were made. 'e' was never sent, so the third answer is left
    // over.
    expect(sent).toHaveLength(2);
  });

  it('sends a file only once, even if its form is sent again', async () => {
    // The first call stores '1' for 'f' and fails at 'g'. The second call takes 'f' from memory,
    // so '2' goes to 'g'. If 'f' were sent again, it would get '2' and the list would fail.
    answer({ url: '1' }, undefined, { url: '2' });
    await Uploader.uploadImages(['f', 'g']);
    expect(await Uploader.uploadImages(['f', 'g'])).toEqual({ urls: ['1', '2'] });
  });

  it('returns at once if it is empty', async () => {
    answer();
    expect(await Uploader.uploadImages([])).toEqual({ urls: [] });
  });
});
