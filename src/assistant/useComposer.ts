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
 * The member's unsent messages. They are kept when the panel closes, for instance while the member buys a membership
 * because the quota has run out.
 */
interface Begun {
  /** The unsent texts by circle, with 0 for the conversation with the assistant. */
  drafts: Record<number, string>;
  files: ComposerSnapshot;
  hint: string;
  sending: boolean;
  /** Whether chosen files are being read and checked. */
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

/** The open conversation. Every visit makes a new object, so that late results of an earlier visit are recognised. */
let stay = { here: MAIN };
/** Grows with every change. A text that the assistant wrote for an older revision isn't used. */
let revision = 0;

function setDraft(text: string, at = stay.here) {
  revision += 1;
  change({ drafts: { ...begun.drafts, [at]: text } });
}

/** Called when another conversation is opened. Drops the files that were chosen for the previous one. */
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

/** Reads the chosen files. Nothing can be sent until then, so that the files aren't left out. */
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

/** The unsent message of the open conversation, with the actions of the text field. */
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
    /** Returns a number that changes with the text. */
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
    /** The composer of the main conversation, which shows while a circle is swiped away. */
    ofMain: () => {
      const text = drafts[MAIN] ?? '';
      return { ...composer, draft: text, canSend: text !== '', files: NO_FILES, hint: '' };
    },
  };
}
