import { useEffect, useSyncExternalStore } from 'react';
import { AttachmentFileModule } from '../platform/AttachmentFileModule';
import type { LocalFile } from '../platform/types';
import { createWatchers } from '../platform/watchers';
import { ASSISTANT_LIMITS } from '../store/assistantLimits';
import { type ComposerSnapshot, createAttachmentComposer } from './attachmentComposer';
import { type AssistantState, assistantRuntime, isAnswering } from './core';

const MAIN = 0;
const LONGEST = ASSISTANT_LIMITS.message;

/**
 * What the member has begun. It outlives the panel: a member who leaves for the membership page because the quota has
 * run out finds their words again.
 */
interface Begun {
  /** By circle; a text belongs to where it was begun, and goes nowhere else. */
  drafts: Record<number, string>;
  files: ComposerSnapshot;
  hint: string;
  sending: boolean;
  /** Chosen files are being read and checked. */
  reading: boolean;
}

const attachments = createAttachmentComposer({ onChange: (files) => change({ files }) });
let begun: Begun = {
  drafts: {},
  files: attachments.snapshot(),
  hint: '',
  sending: false,
  reading: false,
};
const watchers = createWatchers();

function change(next: Partial<Begun>) {
  begun = { ...begun, ...next };
  watchers.tell();
}

/** The conversation that is open; a new one for every visit, also for another one to the same. */
let stay = { here: MAIN };
/** Grows with every change, so that a composed text never replaces newer words. */
let revision = 0;

function setDraft(text: string, at = stay.here) {
  revision += 1;
  change({ drafts: { ...begun.drafts, [at]: text } });
}

/** The files of another conversation don't come along. */
function enter(here: number) {
  if (here === stay.here) return;
  stay = { here };
  revision += 1;
  attachments.invalidate();
  change({ hint: '', reading: false });
}

async function send() {
  const own = stay;
  const { here } = own;
  const text = (begun.drafts[here] ?? '').trim();
  if ((!text && !begun.files.count) || text.length > LONGEST || begun.sending || begun.reading) return;
  change({ sending: true, hint: '' });
  try {
    const ids = await attachments.uploadAll(here === MAIN ? {} : { circleId: here });
    if (stay !== own) return;
    const sent = attachments.snapshot().items.slice(0, ids.length);
    const { ok } = await (here === MAIN
      ? assistantRuntime.sendMain(text, ids)
      : assistantRuntime.sendGroup(text, ids));
    if (!ok) return;
    setDraft('', here);
    if (stay === own) for (const { requestId } of sent) attachments.remove(requestId);
  } catch (error) {
    if (stay === own) change({ hint: (error as Error | undefined)?.message || '附件发送失败，请重试' });
  } finally {
    change({ sending: false });
  }
}

/** Makes chosen files ready. Until then nothing is sent, so that they go along. */
async function read(chosen: LocalFile[], images: boolean) {
  const own = stay;
  change({ reading: true });
  try {
    if (images) await attachments.addPhotos(chosen.map(({ uri }) => uri));
    else await attachments.addFiles(chosen);
  } finally {
    if (stay === own) change({ reading: false });
  }
}

async function pick(images: boolean) {
  const own = stay;
  change({ hint: '' });
  try {
    const picked = await AttachmentFileModule.openDocumentPicker({ multiple: true, images });
    if (stay === own && picked?.length) await read(picked, images);
  } catch (error) {
    if (stay !== own) return;
    const reason = (error as Error | undefined)?.message?.slice(0, 90);
    const what = images ? '未能读取照片' : '未能读取文件';
    change({
      hint: reason ? `${what}：${reason}` : `${what}，${images ? '请重试' : '请确认已允许访问存储'}`,
    });
  }
}

function removeFile(requestId: string) {
  change({ hint: '' });
  attachments.remove(requestId);
}

export type Composer = Omit<ReturnType<typeof useComposer>, 'ofMain'>;
const NO_FILES = attachments.snapshot();

/** What the member writes, in the talk with the assistant and in each circle. */
export function useComposer(state: AssistantState) {
  const here = state.circle?.id ?? MAIN;
  const { drafts, files, hint, sending, reading } = useSyncExternalStore(
    watchers.watch,
    () => begun,
    () => begun,
  );
  useEffect(() => enter(here), [here]);
  const busy = state.busy || sending || (here === MAIN && isAnswering(state));
  const unless = (off: boolean, work: () => unknown) => () => {
    if (!off) void work();
  };
  const draft = drafts[here] ?? '';
  const tooMuch = draft.trim().length - LONGEST;
  const composer = {
    draft,
    setDraft: (text: string) => setDraft(text, here),
    /** Tells whether the field has changed since. */
    revision: () => revision,
    busy,
    reading,
    canSend: !busy && !reading && tooMuch <= 0 && (draft.trim() !== '' || files.count > 0),
    send: unless(busy, send),
    files,
    hint: tooMuch > 0 ? `一次最多 ${LONGEST} 字，还多 ${tooMuch} 字` : hint || files.phase,
    pickPhotos: unless(busy || reading, () => pick(true)),
    pickFiles: unless(busy || reading, () => pick(false)),
    removeFile: (requestId: string) => unless(busy, () => removeFile(requestId))(),
  };
  return {
    ...composer,
    /** As the main talk shows it while a circle is open over it. */
    ofMain: () => {
      const text = drafts[MAIN] ?? '';
      return { ...composer, draft: text, canSend: text !== '', files: NO_FILES, hint: '' };
    },
  };
}
