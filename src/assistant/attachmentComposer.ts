import {
  type AttachmentDraft,
  type AttachmentTarget,
  attachmentService,
} from '../shell/attachments/attachmentService';

export interface ComposerSnapshot {
  items: AttachmentDraft[];
  /** A message for the member, for instance about the upload. Usually empty. */
  phase: string;
  revision: number;
  full: boolean;
  count: number;
}

interface ComposerOptions {
  service?: Pick<typeof attachmentService, 'createDraft' | 'upload'>;
  max?: number;
  onChange?: (snapshot: ComposerSnapshot) => void;
}

interface Entry {
  uri: string;
  photo: boolean;
}

const messageOf = (error: unknown, otherwise: string) => (error as Error | undefined)?.message || otherwise;

/** Keeps the files for the next message: a limited number, without duplicates. */
export function createAttachmentComposer(options: ComposerOptions = {}) {
  const { service = attachmentService, onChange } = options;
  const max = options.max || 5;
  let items: AttachmentDraft[] = [];
  let phase = '';
  let revision = 0;
  /** Changes with the conversation. Files that are still being read for the previous one are then dropped. */
  let turn = 0;

  const snapshot = (): ComposerSnapshot => ({
    items: [...items],
    phase,
    revision,
    full: items.length >= max,
    count: items.length,
  });
  function change(next: Partial<{ items: AttachmentDraft[]; phase: string }> = {}) {
    items = next.items ?? items;
    phase = next.phase ?? phase;
    revision += 1;
    onChange?.(snapshot());
  }
  const limit = `最多一次发送 ${max} 个附件`;

  async function add(entries: readonly Entry[]): Promise<void> {
    const room = max - items.length;
    if (room <= 0) return change({ phase: limit });
    const own = turn;
    const drafts: AttachmentDraft[] = [];
    let problem = '';
    for (const { uri, photo } of entries.slice(0, room)) {
      try {
        const draft = await service.createDraft(uri, photo);
        const known = items.some((one) => one.uri === draft.uri && one.sha256 === draft.sha256);
        if (!known) drafts.push(draft);
      } catch (error) {
        problem = messageOf(error, '附件添加失败');
      }
    }
    if (own !== turn) return;
    if (entries.length > room) problem = limit;
    change({ items: [...items, ...drafts].slice(0, max), phase: problem || phase });
  }
  function clear() {
    if (items.length || phase) change({ items: [], phase: '' });
  }

  return {
    snapshot,
    add,
    addPhotos: (uris?: readonly string[] | null) =>
      add((uris ?? []).filter(Boolean).map((uri) => ({ uri, photo: true }))),
    addFiles: (files?: readonly { uri?: string }[] | null) =>
      add((files ?? []).flatMap(({ uri }) => (uri ? { uri, photo: false } : []))),
    remove: (requestId: string | number) =>
      change({ items: items.filter((one) => String(one.requestId) !== String(requestId)), phase: '' }),
    clear,
    /** Called when another conversation is opened. */
    invalidate() {
      turn += 1;
      clear();
    },

    /** Uploads the files one after the other and returns their ids. Files that are already uploaded are skipped. */
    async uploadAll(target: AttachmentTarget = {}): Promise<number[]> {
      const ids: number[] = [];
      try {
        for (let position = 0; position < items.length; position++) {
          change({ phase: `正在上传附件 ${position + 1}/${items.length}` });
          const row = await service.upload(items[position] as AttachmentDraft, target);
          ids.push(row.id);
        }
        return ids;
      } finally {
        change({ phase: '' });
      }
    },
  };
}
