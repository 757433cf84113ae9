import { useRef, useState } from 'react';
import { AttachmentFileModule } from '../platform/AttachmentFileModule';
import { createAttachmentComposer } from './attachmentComposer';
import { type AssistantState, assistantRuntime } from './core';

const MAIN = 0;

export const isRunning = ({ status }: { status: string }) => status === 'queued' || status === 'running';

/** Whether the assistant works on an answer; until then nothing more is said. */
export const isAnswering = ({ tasks }: AssistantState) =>
  Object.values(tasks).some((task) => task.kind === 'conversation' && isRunning(task));

export type Composer = ReturnType<typeof useComposer>;

/**
 * What the member writes, in the talk with the assistant and in each circle: a text belongs to where it was begun,
 * and goes nowhere else.
 */
export function useComposer(state: AssistantState) {
  const here = state.circle?.id ?? MAIN;
  const [drafts, setDrafts] = useState<Record<number, string>>({});
  /** Grows with every change, so that a composed text never replaces newer words. */
  const revision = useRef(0);
  const [sending, setSending] = useState(false);
  const lock = useRef(false);
  const [hint, setHint] = useState('');
  const [files, setFiles] = useState(
    () => ({ items: [], phase: '', revision: 0, full: false, count: 0 }) as Snapshot,
  );
  const [attachments] = useState(() => createAttachmentComposer({ onChange: setFiles }));
  const place = useRef(here);
  if (place.current !== here) {
    place.current = here;
    revision.current += 1;
  }

  const setDraft = (text: string, at = here) => {
    revision.current += 1;
    setDrafts((now) => ({ ...now, [at]: text }));
  };
  const draft = drafts[here] ?? '';
  const busy = state.busy || sending || (here === MAIN && isAnswering(state));

  async function send() {
    const text = draft.trim();
    if ((!text && !files.count) || busy || lock.current) return;
    lock.current = true;
    setSending(true);
    setHint('');
    const isHere = () => place.current === here;
    try {
      const ids = await attachments.uploadAll(here === MAIN ? {} : { circleId: here });
      if (!isHere()) return;
      const { ok } = await (here === MAIN
        ? assistantRuntime.sendMain(text, ids)
        : assistantRuntime.sendGroup(text, ids));
      if (!ok) return;
      setDraft('', here);
      if (isHere()) attachments.clear();
    } catch (error) {
      setHint((error as Error | undefined)?.message || '附件发送失败，请重试');
    } finally {
      lock.current = false;
      setSending(false);
    }
  }

  async function pick(images: boolean) {
    if (busy || files.full) return;
    setHint('');
    try {
      const picked = await AttachmentFileModule.openDocumentPicker({ multiple: true, images });
      if (images) await attachments.addPhotos(picked?.map(({ uri }) => uri));
      else await attachments.addFiles(picked);
    } catch (error) {
      const reason = (error as Error | undefined)?.message?.slice(0, 90);
      const what = images ? '未能读取照片' : '未能读取文件';
      setHint(reason ? `${what}：${reason}` : `${what}，${images ? '请重试' : '请确认已允许访问存储'}`);
    }
  }

  return {
    draft,
    setDraft,
    revision,
    busy,
    sending,
    send,
    files,
    hint: hint || files.phase,
    pickPhotos: () => pick(true),
    pickFiles: () => pick(false),
    removeFile(requestId: string) {
      setHint('');
      attachments.remove(requestId);
    },
    /** The files of another conversation don't come along. */
    leave() {
      attachments.invalidate();
      setHint('');
    },
  };
}

type Snapshot = ReturnType<ReturnType<typeof createAttachmentComposer>['snapshot']>;
