import axios, { type InternalAxiosRequestConfig } from 'axios';
import { storage } from '../../platform/storage';
import { Uploader } from './Uploader';

jest.mock('../../platform/filePart', () => ({
  appendFile: async (form: FormData, field: string, uri: string, type: string) =>
    form.append(field, new Blob([uri], { type }), uri),
}));

let sent: { file: File; config: InternalAxiosRequestConfig }[];

/** Answers the uploads one after the other; a text stands for a body that is not JSON. */
function answer(...bodies: (object | string | Error)[]) {
  sent = [];
  axios.defaults.adapter = async (config) => {
    sent.push({ file: config.data.get('file'), config });
    const data = bodies.shift();
    if (data instanceof Error) throw data;
    return { data, status: 200, statusText: '', headers: {}, config };
  };
}

beforeEach(() => storage.set('user_token', 'T'));

it('sends one file with the type of its kind and the stored token', async () => {
  answer({ url: 'https://files/1' });
  expect(await Uploader.uploadVideo('file:///a.mp4')).toEqual({ url: 'https://files/1' });
  expect(sent[0]!.file).toMatchObject({ name: 'file:///a.mp4', type: 'video/mp4' });
  expect(sent[0]!.config.headers.Authorization).toBe('Bearer T');
});

it.each<[string, object | string | Error, string]>([
  ['a refusal', { error: '图片太大' }, '图片太大'],
  ['a refusal that only informs', { info: '请稍后再试' }, '请稍后再试'],
  ['an answer without an address', {}, '上传失败，请检查网络后重试'],
  ['an answer that is not JSON', '<html>', '上传失败，请检查网络后重试'],
  ['no connection', new Error('Network Error'), '上传失败，请检查网络后重试'],
])('reports %s as a failure', async (_, body, error) => {
  answer(body);
  expect(await Uploader.uploadImage('a')).toEqual({ error });
});

it('sends nothing for a guest', async () => {
  await storage.remove('user_token');
  answer();
  expect(await Uploader.uploadImage('a')).toEqual({ error: '请先登录' });
  expect(sent).toEqual([]);
});

describe('a list of pictures', () => {
  it('keeps its order', async () => {
    answer({ url: '1' }, { url: '2' });
    expect(await Uploader.uploadImages(['a', 'b'])).toEqual({ urls: ['1', '2'] });
  });

  it('ends at the first failure', async () => {
    answer({ url: '1' }, { error: '坏图' }, { url: '3' });
    expect(await Uploader.uploadImages(['a', 'b', 'c'])).toEqual({ error: '坏图' });
    expect(sent).toHaveLength(2);
  });

  it('is done at once when it is empty', async () => {
    answer();
    expect(await Uploader.uploadImages([])).toEqual({ urls: [] });
  });
});
