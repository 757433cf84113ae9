import { KMNativeBridge } from '../../platform/KMNativeBridge';
import { Uploader, type UploadResult } from '../../ui/forms/Uploader';
import { uploadMedia } from './uploadMedia';

jest.mock('../../platform/KMNativeBridge', () => ({ KMNativeBridge: { compressVideo: jest.fn() } }));

const stored = (uri: string): Promise<UploadResult> => Promise.resolve({ url: `https://files/${uri}` });
/**
 * uploadImages is not replaced. The tests expect it to call uploadImage for the pictures it is
 * given.
 */
const uploads = {
  video: jest.spyOn(Uploader, 'uploadVideo'),
  file: jest.spyOn(Uploader, 'uploadPDF'),
  image: jest.spyOn(Uploader, 'uploadImage'),
};
const compress = jest.mocked(KMNativeBridge.compressVideo);

// The reset also clears the recorded calls, which the checks for uploads that must not happen
// depend on.
beforeEach(() => {
  for (const upload of Object.values(uploads)) upload.mockReset().mockImplementation(stored);
  compress.mockReset().mockImplementation((url, _size, done) => done(null, `small-${url}`));
});

const video = { kind: 'video' as const, title: '视频', value: { url: 'clip', fileSize: 12.5 } };
const file = {
  kind: 'file' as const,
  title: '计划书',
  value: { filePath: 'plan', fileName: '', fileSize: 1 },
};
/**
 * The stored picture stands between two local ones, so the test notices if new addresses are put
 * back in the wrong places.
 */
const image = { kind: 'image' as const, title: '照片', value: ['blob:1', 'http://old', 'file:2'] };

it('returns an answer for each field, with the pictures in their order', async () => {
  expect(await uploadMedia([video, file, image])).toEqual({
    answers: [
      { title: '视频', answer: 'https://files/small-clip' },
      { title: '计划书', answer: 'https://files/plan' },
      { title: '照片', answer: ['https://files/blob:1', 'http://old', 'https://files/file:2'] },
    ],
  });
  expect(compress).toHaveBeenCalledWith('clip', 12.5, expect.any(Function));
});

it('doesn’t upload files that are already stored', async () => {
  const old = { kind: 'video' as const, title: '视频', value: 'https://files/old' };
  expect(await uploadMedia([old, { ...image, value: [] }])).toEqual({
    answers: [
      { title: '视频', answer: 'https://files/old' },
      { title: '照片', answer: [] },
    ],
  });
  for (const upload of Object.values(uploads)) expect(upload).not.toHaveBeenCalled();
});

// The same upload error is used in all rows. Only the one for a PDF reaches the member unchanged;
// video and picture errors get a fixed text.
it.each([
  ['视频上传出错', 'video'],
  ['文件太大了', 'file'],
  ['图片上传出错', 'image'],
] as const)('fails with "%s"', async (error, kind) => {
  uploads[kind].mockResolvedValue({ error: '文件太大了' });
  expect(await uploadMedia([video, file, image])).toEqual({ error });
});

// Compressing happens while the list of files is still being built, before the first upload
// starts. A failure there therefore stops the PDF too.
it('uploads nothing if compressing a video fails', async () => {
  compress.mockImplementation((_url, _size, done) => done('坏了'));
  expect(await uploadMedia([video, file])).toEqual({ error: '压缩出错' });
  expect(uploads.file).not.toHaveBeenCalled();
});

it('combines the progress of all files', async () => {
  uploads.image.mockImplementation((uri, onProgress) => {
    onProgress?.(0.5);
    return stored(uri);
  });
  const seen: number[] = [];
  await uploadMedia([{ ...image, value: ['a', 'b'] }], (sent) => seen.push(sent));
  // Each picture reports 0.5 once. The first gives 0.5 / 2 = 0.25, and the second, with one
  // picture finished, 1.5 / 2 = 0.75.
  expect(seen).toEqual([0.25, 0.75]);
});
