import { bucketAddress } from '../../platform/bucketAddress';
import { settings } from '../../settings';

/** Returns the addresses at which our files are stored. */
export function trusted(): string[] {
  const { imageHost, thumbnailHost, endpoint, publicBucket } = settings.storage;
  return [imageHost, thumbnailHost, bucketAddress(endpoint, publicBucket)];
}

const NUMBER = '[1-9]\\d*';
const UUID = '[\\da-f]{8}-[\\da-f]{4}-4[\\da-f]{3}-[89ab][\\da-f]{3}-[\\da-f]{12}';
/**
 * The path of a finished file. It contains the owner and the chat in which the file was sent. Pictures always
 * end with "bin".
 */
const FINAL_KEY = new RegExp(
  `^users/${NUMBER}/(assistant/main|assistant/circles/${NUMBER}|private-chat/${NUMBER})/${UUID}\\.(bin|pdf|docx?|pptx)$`,
);
/** The storage's signature that allows reading a file. Addresses may have no other query. */
const AUTH_KEY = /\?auth_key=\d+-[a-z\d]+-[a-z\d]+-[a-f\d]{32}$/i;
/** The path of older files of the assistant. Their endings may not match their content. */
const LEGACY_KEY =
  /^assistant-attachments\/v[12]\/objects\/[\da-f-]{36}\.(jpe?g|png|gif|bmp|webp|hei[cf]|pdf|docx?|pptx|bin)$/i;
const LEGACY_STYLE = /[?&]x-oss-process=style\/thumbnail/g;

export const isFinalKey = (key: unknown) => FINAL_KEY.test(String(key));

/** Returns the address if it belongs to this finished file on one of our hosts, otherwise an empty text. */
export function originalUrl(address = '', key = ''): string {
  const place = address.replace(AUTH_KEY, '');
  const [pictures, , bucket] = trusted();
  const host = trusted().find((one) => place === `${one}/${key}`);
  if (!host || !(isFinalKey(key) || LEGACY_KEY.test(key))) return '';
  // The oldest files only exist in the bucket. An address with a signature must stay unchanged, or the
  // signature is invalid.
  const isMoved = host !== pictures && key.startsWith('assistant-attachments/v1/') && place === address;
  return isMoved ? `${bucket}/${key}` : address;
}

/** Returns the address at which the storage creates a thumbnail of an older file. */
export const legacyThumbnailUrl = (address: string) =>
  address.includes('x-oss-process=')
    ? address
    : `${address}${address.includes('?') ? '&' : '?'}x-oss-process=style/thumbnail`;

/** Returns the address of the file's thumbnail if it is at the expected place, otherwise an empty text. */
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

/** Removes the request for a thumbnail from the address of an older file, which gives the full picture. */
export function stripLegacyStyle(address: string): string {
  const [whole = '', fragment] = address.split('#');
  const path = whole.replace(LEGACY_STYLE, '');
  if (path === whole) return address;
  const tidy = path.includes('?') ? path : path.replace('&', '?');
  return fragment ? `${tidy}#${fragment}` : tidy;
}

/** Changes "http" to "https" for our own hosts, because old messages contain such addresses. */
export function secureUrl(address: string): string {
  const [, host, rest] = /^http:\/\/([^/:]+)(.*)$/is.exec(address) ?? [];
  const safe =
    host &&
    trusted().some((one) => one.split('/')[0] === 'https:' && one.split('/')[2] === host.toLowerCase());
  return safe ? `https://${host}${rest}` : address;
}

/** Whether a picture may be loaded from this address: either with encryption, or from one of our own hosts. */
export const isSafeAddress = (address: string) =>
  /^https:\/\//i.test(address) || trusted().some((host) => address.startsWith(`${host}/`));
