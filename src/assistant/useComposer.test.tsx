/*
 * Plays one sending through `useComposer` with the picker, the file reading, the upload and the
 * runtime replaced by spies. Promises settled by hand fix the order of events.
 */
import { act, renderHook, waitFor } from '@testing-library/react';
import { AttachmentFileModule } from '../platform/AttachmentFileModule';
import { type AttachmentDraft, attachmentService } from '../shell/attachments/attachmentService';
import type { AttachmentRow } from '../store/records/attachment';
import { assistantRuntime } from './core';
import { useComposer } from './useComposer';

const state = assistantRuntime.getState();
/**
 * Uses the uri for each field, so that a draft can be recognised by it later.
 */
const draftOf = (uri: string) => ({ requestId: uri, uri, sha256: uri, name: uri }) as AttachmentDraft;

/** A promise that is settled by hand. */
function later<Value>() {
  // The executor runs at once, so the real `resolve` has replaced this placeholder before `settle`
  // is returned.
  let settle: (value: Value) => void = () => {};
  const promise = new Promise<Value>((resolve) => {
    settle = resolve;
  });
  return { promise, settle };
}

test('a message waits for its picture to be read; a picture that is chosen during sending stays for the next message', async () => {
  const choose = jest.spyOn(AttachmentFileModule, 'openDocumentPicker');
  const read = jest.spyOn(attachmentService, 'createDraft');
  jest.spyOn(attachmentService, 'upload').mockImplementation(async () => ({ id: 7 }) as AttachmentRow);
  const sending = later<{ ok: boolean; status: number }>();
  const sendMain = jest.spyOn(assistantRuntime, 'sendMain').mockReturnValue(sending.promise);
  const { result } = renderHook(() => useComposer(state));
  const composer = () => result.current;

  const first = later<AttachmentDraft>();
  choose.mockResolvedValueOnce([{ uri: 'one' }] as never);
  read.mockReturnValueOnce(first.promise);
  act(() => {
    composer().setDraft('看看这张');
    composer().pickPhotos();
  });
  await waitFor(() => expect(composer().reading).toBe(true));
  // Sending must do nothing here, or the message would leave without the picture.
  act(() => composer().send());
  expect(composer().canSend).toBe(false);
  expect(sendMain).not.toHaveBeenCalled();
  await act(async () => first.settle(draftOf('one')));

  // The second picker is still open when sending starts. `reading` begins once files are picked,
  // so the open picker doesn't block the message.
  const second = later<never>();
  choose.mockReturnValueOnce(second.promise);
  read.mockResolvedValueOnce(draftOf('two'));
  act(() => composer().pickPhotos());
  act(() => composer().send());
  await waitFor(() => expect(sendMain).toHaveBeenCalledWith('看看这张', [7]));
  // The second picture joins after the upload, so it isn't among the files that a successful
  // sending removes.
  await act(async () => second.settle([{ uri: 'two' }] as never));
  await act(async () => sending.settle({ ok: true, status: 200 }));
  expect(composer().draft).toBe('');
  expect(composer().files.items.map(({ uri }) => uri)).toEqual(['two']);
});
