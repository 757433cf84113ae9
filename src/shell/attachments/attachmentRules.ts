import { settings } from '../../settings';
import type { AttachmentRow, UploadTicket } from '../../store/records/attachment';
import { isFinalKey, originalUrl, thumbnailUrl } from './addresses';

export const MAX_ATTACHMENT_BYTES = 20 * 1024 * 1024;
/** The most attachments in one message. */
export const MAX_ATTACHMENTS = 5;
/** How many bytes are needed to recognise a file's type. */
export const HEAD_BYTES = 64;

/** The file types that can be sent. */
export const MIME_BY_EXTENSION: Record<string, string | undefined> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  bmp: 'image/bmp',
  webp: 'image/webp',
  heic: 'image/heic',
  heif: 'image/heif',
  pdf: 'application/pdf',
  doc: 'application/msword',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  pptx: 'application/vnd.openxmlformats-officedocument.presentationml.presentation',
};

export type PhotoType = 'jpg' | 'png' | 'gif' | 'webp' | 'bmp' | 'heic';

export const photoMime = (type: PhotoType) => (type === 'jpg' ? 'image/jpeg' : `image/${type}`);

/** Returns the extension in lower case. A dot at the beginning or end of a name doesn't start one. */
export const extensionOf = (name: string) => /.\.([^.]+)$/s.exec(name)?.[1]?.toLowerCase() ?? '';

// biome-ignore lint/suspicious/noControlCharactersInRegex: these are what a file system refuses
const UNSAFE = /[\\/\x00-\x1f\x7f]/;

/** Whether a file can have this name on every system. */
export const isSafeName = (name: unknown): name is string =>
  typeof name === 'string' &&
  name.length > 0 &&
  name.length <= 200 &&
  !UNSAFE.test(name) &&
  name !== '.' &&
  name !== '..';

/** Returns a name that is valid on every device. */
export const sanitizeSaveName = (name?: string) =>
  (name || '附件').replace(new RegExp(UNSAFE, 'g'), '_').slice(0, 200);

const RELAY_ERROR_CODES = [
  'attachment_staging_missing',
  'attachment_storage_unavailable',
  'attachment_verification_failed',
  'attachment_thumbnail_unavailable',
];

/** Recognises the type of a picture from its first bytes, given as hexadecimal text. */
export function photoTypeOf(head: string): PhotoType | undefined {
  const text = (head.match(/../g) ?? [])
    .map((byte) => String.fromCharCode(Number.parseInt(byte, 16)))
    .join('');
  if (text.startsWith('\xff\xd8')) return 'jpg';
  if (text.startsWith('\x89PNG')) return 'png';
  if (text.startsWith('GIF8')) return 'gif';
  if (/^RIFF.{4}WEBP/s.test(text)) return 'webp';
  if (text.startsWith('BM')) return 'bmp';
  return /^.{4}ftyp(?:.{4})*?(?:heic|heix|hevc|hevx)/s.test(text) ? 'heic' : undefined;
}

export const isReady = ({ status }: Pick<Partial<AttachmentRow>, 'status'>) =>
  status === 'ready' || status === 'attached';

/** Whether the file can be uploaded through the service instead of directly to the storage. */
export const relayAllowed = ({ status, error_code: code = '' }: AttachmentRow) =>
  status === 'awaiting_upload' || (status === 'failed' && RELAY_ERROR_CODES.includes(code));

/** Whether a failed confirmation may still succeed later, without another upload. */
export const recoverableComplete = (status: number, error?: string) =>
  status === 0 ||
  (status === 409 && error === 'attachment_verifying') ||
  ((status === 404 || status === 409) && error === 'attachment_staging_missing') ||
  (status === 503 && error === 'attachment_storage_unavailable');

/** Returns the row if it describes this file at the expected place. */
export function validRow(
  row: AttachmentRow | undefined,
  expected: Pick<AttachmentRow, 'sha256' | 'size' | 'name' | 'content_type'> & {
    folder: string;
    ending: string;
  },
  before?: AttachmentRow,
): AttachmentRow | undefined {
  const { folder, ending, ...fields } = expected;
  if (!row || !Number.isSafeInteger(row.id) || row.id < 1 || !isFinalKey(row.key)) return undefined;
  const same = Object.entries(fields).every(([name, value]) => row[name as keyof AttachmentRow] === value);
  const placed = row.key.startsWith(folder) && row.key.endsWith(ending);
  const continued = !before || (row.id === before.id && row.key === before.key);
  return same && placed && continued ? row : undefined;
}

const LONGEST_PERMISSION = 16 * 60_000;

/** Whether the ticket only allows an upload to our own storage, for a short time. */
export function isValidTicket(ticket: UploadTicket, expected: { key: string; mime: string }): boolean {
  const { endpoint, stagingBucket } = settings.storage;
  const { credentials, headers } = ticket;
  const {
    access_key_id: id,
    access_key_secret: secret,
    security_token: token,
    expiration,
  } = credentials ?? {};
  const left = Date.parse(expiration) - Date.now();
  const given = Object.entries(headers ?? {}).map(([name, value]) => `${name.toLowerCase()}: ${value}`);
  return (
    ticket.endpoint === endpoint &&
    ticket.bucket === stagingBucket &&
    ticket.key === expected.key &&
    [id, secret, token].every((text) => /^[!-~]{1,8192}$/.test(text)) &&
    left > 0 &&
    left <= LONGEST_PERMISSION &&
    given.sort().join() === `content-type: ${expected.mime},x-oss-object-acl: private`
  );
}

/** Whether the file is complete: its addresses are ours, and the thumbnail exists if one is needed. */
export const isFinished = (row: AttachmentRow, needsThumbnail: boolean) =>
  isReady(row) &&
  !!originalUrl(row.url, row.key) &&
  !!originalUrl(row.download_url ?? row.url, row.key) &&
  (!needsThumbnail || !!thumbnailUrl(row));
