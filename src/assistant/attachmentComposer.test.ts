/*
 * Tests the composer's limit, duplicate check, progress messages and handling of late reads
 * against a fake service in memory. A file's uri also serves as its request id, its hash and,
 * turned into a number, its uploaded id, which keeps the expectations short.
 */
import type { AttachmentDraft } from '../shell/attachments/attachmentService';
import type { AttachmentRow } from '../store/records/attachment';
import { createAttachmentComposer } from './attachmentComposer';

const draftOf = (uri: string) => ({ requestId: uri, uri, sha256: uri, name: uri }) as AttachmentDraft;
const service = {
  createDraft: async (uri: string) => {
    if (uri === 'broken') throw new Error('这个文件打不开');
    return draftOf(uri);
  },
  upload: jest.fn(async (draft: AttachmentDraft) => ({ id: Number(draft.uri) }) as AttachmentRow),
};

test('takes up to five files without duplicates, and reports the ones that it left out', async () => {
  const composer = createAttachmentComposer({ service });
  await composer.addPhotos(['1', 'broken', '2']);
  expect(composer.snapshot()).toMatchObject({ count: 2, phase: '这个文件打不开' });
  // 1 is already held and the entry without a uri is filtered out before reading, so just 3 is
  // new.
  await composer.addFiles([{ uri: '1' }, {}, { uri: '3' }]);
  expect(composer.snapshot().items.map(({ uri }) => uri)).toEqual(['1', '2', '3']);
  // Three of five places are taken, so 4 and 5 fit and 6 is never read.
  await composer.addPhotos(['4', '5', '6']);
  expect(composer.snapshot()).toMatchObject({ count: 5, full: true, phase: '最多一次发送 5 个附件' });
  composer.remove('4');
  expect(composer.snapshot()).toMatchObject({ count: 4, phase: '' });
});

test('reports the progress, and keeps the files if an upload fails', async () => {
  const phases: string[] = [];
  const composer = createAttachmentComposer({ service, onChange: ({ phase }) => phases.push(phase) });
  await composer.addPhotos(['1', '2']);
  expect(await composer.uploadAll()).toEqual([1, 2]);
  // The skipped first phase is the empty one reported when the photos were added.
  expect(phases.slice(1)).toEqual(['正在上传附件 1/2', '正在上传附件 2/2', '']);
  service.upload.mockRejectedValueOnce(new Error('断了'));
  await expect(composer.uploadAll()).rejects.toThrow('断了');
  expect(composer.snapshot()).toMatchObject({ count: 2, phase: '' });
});

test('a file that is still being read when another conversation opens isn’t added to it', async () => {
  const composer = createAttachmentComposer({ service });
  const adding = composer.addPhotos(['1']);
  // The turn moves from 0 to 1 while the draft is still awaited, so `add` drops it.
  composer.invalidate();
  await adding;
  expect(composer.snapshot().count).toBe(0);
});
