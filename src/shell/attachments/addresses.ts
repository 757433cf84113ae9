import { bucketAddress } from '../../platform/bucketAddress';
import { settings } from '../../settings';

/** Where our files lie. */
export function trusted(): string[] {
  const { imageHost, thumbnailHost, endpoint, publicBucket } = settings.storage;
  return [imageHost, thumbnailHost, bucketAddress(endpoint, publicBucket)];
}

const NUMBER = '[1-9]\\d*';
const UUID = '[\\da-f]{8}-[\\da-f]{4}-4[\\da-f]{3}-[89ab][\\da-f]{3}-[\\da-f]{12}';
/** Where a finished file lies: with its owner, by the chat it was sent in. Pictures of every kind end in "bin". */
const FINAL_KEY = new RegExp(
  `^users/${NUMBER}/(assistant/main|assistant/circles/${NUMBER}|private-chat/${NUMBER})/${UUID}\\.(bin|pdf|docx?|pptx)$`,
);
/** The storage's own permission to read, the only query that an address may have. */
const AUTH_KEY = /\?auth_key=\d+-[a-z\d]+-[a-z\d]+-[a-f\d]{32}$/i;
/** Older files of the assistant; their names are no promise of what they are. */
const LEGACY_KEY =
  /^assistant-attachments\/v[12]\/objects\/[\da-f-]{36}\.(jpe?g|png|gif|bmp|webp|hei[cf]|pdf|docx?|pptx|bin)$/i;
const LEGACY_STYLE = /[?&]x-oss-process=style\/thumbnail/g;

export const isFinalKey = (key: unknown) => FINAL_KEY.test(String(key));

/** The address when it is that of this finished file on one of our hosts, else the empty text. */
export function originalUrl(address = '', key = ''): string {
  const place = address.replace(AUTH_KEY, '');
  const [pictures, , bucket] = trusted();
  const host = trusted().find((one) => place === `${one}/${key}`);
  if (!host || !(isFinalKey(key) || LEGACY_KEY.test(key))) return '';
  // The oldest files lie in the bucket alone. A permission holds only for the address that it came with.
  const isMoved = host !== pictures && key.startsWith('assistant-attachments/v1/') && place === address;
  return isMoved ? `${bucket}/${key}` : address;
}

/** The storage makes the small picture of an older file. */
export const legacyThumbnailUrl = (address: string) =>
  address.includes('x-oss-process=')
    ? address
    : `${address}${address.includes('?') ? '&' : '?'}x-oss-process=style/thumbnail`;

/** The address of the file's small picture when it is where it belongs, else the empty text. */
export function thumbnailUrl({
  key,
  thumbnail_url: address,
}: {
  key: string;
  thumbnail_url?: string;
}): string {
  const [, folder, id] = /^(.*)\/(.*)\.\w+$/.exec(key) ?? [];
  return isFinalKey(key) && address === `${settings.storage.thumbnailHost}/${folder}/thumbnails/${id}.jpg`
    ? address
    : '';
}

/** The address of the full picture: older ones ask the storage for a small one. */
export function stripLegacyStyle(address: string): string {
  const [whole = '', fragment] = address.split('#');
  const path = whole.replace(LEGACY_STYLE, '');
  if (path === whole) return address;
  const tidy = path.includes('?') ? path : path.replace('&', '?');
  return fragment ? `${tidy}#${fragment}` : tidy;
}

/** Old messages name our hosts without encryption. */
export function secureUrl(address: string): string {
  const [, host, rest] = /^http:\/\/([^/:]+)(.*)$/i.exec(address) ?? [];
  const safe =
    host &&
    trusted().some((one) => one.split('/')[0] === 'https:' && one.split('/')[2] === host.toLowerCase());
  return safe ? `https://${host}${rest}` : address;
}

/** Whether a picture may be fetched from there: with encryption, or from our own hosts as they are. */
export const isSafeAddress = (address: string) =>
  /^https:\/\//i.test(address) || trusted().some((host) => address.startsWith(`${host}/`));
