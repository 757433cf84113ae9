import type { AttachmentRow } from '../../store/records/attachment';
import { legacyThumbnailUrl, originalUrl, thumbnailUrl } from './addresses';
import { extensionOf, isReady, isSafeName, MIME_BY_EXTENSION } from './attachmentRules';

/** An attachment as a message shows it. */
export interface AttachmentView {
  id: number;
  name: string;
  mime: string;
  extension: string;
  size: number;
  isPhoto: boolean;
  isPdf: boolean;
  /** Whether the app can show it. All other files can only be saved. */
  previewable: boolean;
  url: string;
  /** Address of the thumbnail. */
  thumbnail: string;
}

/** Returns the attachments that can be opened: those that have been checked and have one of our addresses. */
export function attachmentsView(rows: unknown): AttachmentView[] {
  return Array.isArray(rows)
    ? (rows as (Partial<AttachmentRow> | null)[]).flatMap((row) => view(row ?? {}))
    : [];
}

function view(row: Partial<AttachmentRow>): AttachmentView[] {
  const { id = 0, key = '', status, size } = row;
  const url = originalUrl(row.download_url ?? row.url, key);
  if (!url || !Number.isSafeInteger(id) || id < 1 || !isReady({ status })) return [];
  const name = isSafeName(row.name) ? row.name : '附件';
  const extension = extensionOf(name);
  const mime = row.content_type || MIME_BY_EXTENSION[extension] || '';
  const isPhoto = mime.startsWith('image/');
  const isPdf = mime === 'application/pdf';
  const thumbnail = thumbnailUrl({ key, thumbnail_url: row.thumbnail_url }) || legacyThumbnailUrl(url);
  return [
    {
      id,
      name,
      mime,
      extension,
      size: Number(size) || 0,
      isPhoto,
      isPdf,
      previewable: isPhoto || isPdf,
      url,
      thumbnail,
    },
  ];
}

const KB = 1024;
const MB = KB * KB;

export function formatSize(size: unknown): string {
  const bytes = Number(size) || 0;
  if (bytes < KB) return `${bytes} B`;
  if (bytes < MB) return `${Math.round(bytes / KB)} KB`;
  return `${(bytes / MB).toFixed(bytes < 10 * MB ? 1 : 0)} MB`;
}
