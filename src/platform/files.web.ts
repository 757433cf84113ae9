import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import axios from 'axios';
import { chooseFiles } from './chooseFiles';
import { isWebPage, transfer, whileMoving } from './exchange';
import { smallerCopy } from './smallerCopy';
import type { LocalFile } from './types';

/** The names of chosen files by their `blob:` addresses, which don't contain them. */
const names = new Map<string, string>();

const localFile = (content: Blob, name: string): LocalFile => {
  const uri = URL.createObjectURL(content);
  names.set(uri, name);
  return { uri, name, size: content.size };
};

/** Returns the content of a local file or of a web address. */
const contentOf = (uri: string, headers?: Record<string, string>): Promise<Blob> =>
  whileMoving(async (signal, moves) => {
    const { ok, headers: given, body } = await fetch(await smallerCopy(uri), { headers, signal });
    const type = given.get('content-type') ?? '';
    if (!ok || isWebPage(type)) throw new Error('文件暂时无法下载');
    const pieces: BlobPart[] = [];
    const reader = body?.getReader();
    for (let piece = await reader?.read(); piece && !piece.done; piece = await reader?.read()) {
      moves();
      pieces.push(piece.value);
    }
    return new Blob(pieces, { type });
  });

/** Resolves with an empty list if the member chooses none. */
export async function chooseDocuments(type: string, multiple: boolean): Promise<LocalFile[]> {
  const files = await chooseFiles({ accept: type === '*/*' ? '' : type, multiple });
  return files.map((file) => localFile(file, file.name));
}

export async function fileInfo(uri: string): Promise<LocalFile> {
  return { uri, name: names.get(uri) ?? '', size: (await contentOf(uri)).size };
}

/** Yields the file's bytes in chunks. */
export async function* readFile(uri: string): AsyncGenerator<Uint8Array> {
  const reader = (await contentOf(uri)).stream().getReader();
  for (let piece = await reader.read(); !piece.done; piece = await reader.read()) yield piece.value;
}

/** Returns the file's SHA-256 as hexadecimal text. */
export async function fileHash(uri: string): Promise<string> {
  const hash = sha256.create();
  for await (const piece of readFile(uri)) hash.update(piece);
  return bytesToHex(hash.digest());
}

/** Downloads the address to a file with this name. */
export async function downloadFile(
  url: string,
  name: string,
  headers?: Record<string, string>,
): Promise<LocalFile> {
  const content = await contentOf(url, headers);
  return localFile(content, name || decodeURIComponent(new URL(url).pathname.split('/').pop()!));
}

/** Browsers have no photo album, so the picture is downloaded. */
export const saveToAlbum = async (uri: string, name = ''): Promise<void> =>
  download(await contentOf(uri), name || `kinmora-${Date.now()}`);

/** Downloads a copy. Always resolves with true, because browsers don't report whether the member cancels. */
export async function saveCopy(uri: string, name: string): Promise<boolean> {
  download(await contentOf(uri), name);
  return true;
}

function download(content: Blob, name: string) {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(content);
  const ending = content.type.split('/')[1]?.replace('jpeg', 'jpg');
  link.download = /\.\w+$/.test(name) || !ending ? name : `${name}.${ending}`;
  link.click();
  // The address must stay valid for a while, because the browser reads the file after the click.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}

/** Uploads the file as the body of a request, and returns the status. */
export async function putFile(uri: string, url: string, headers: Record<string, string>): Promise<number> {
  const file = await contentOf(uri);
  const data = file.slice(0, file.size, headers['Content-Type']);
  const answer = await transfer(axios, { method: 'PUT', url, headers, data, responseType: 'text' });
  return isWebPage(answer.headers['content-type']) ? 0 : answer.status;
}
