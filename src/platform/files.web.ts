import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import axios from 'axios';
import { chooseFiles } from './chooseFiles';
import { isWebPage, transfer, whileMoving } from './exchange';
import type { LocalFile } from './types';

/** Names of the files behind `blob:` addresses, which carry none. */
const names = new Map<string, string>();

const localFile = (content: Blob, name: string): LocalFile => {
  const uri = URL.createObjectURL(content);
  names.set(uri, name);
  return { uri, name, size: content.size };
};

/** A file of this device or of a server. */
const contentOf = (uri: string, headers?: Record<string, string>): Promise<Blob> =>
  whileMoving(async (signal, moves) => {
    const { ok, headers: given, body } = await fetch(uri, { headers, signal });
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

/** Nothing when the member has chosen none. */
export async function chooseDocuments(type: string, multiple: boolean): Promise<LocalFile[]> {
  const files = await chooseFiles({ accept: type === '*/*' ? '' : type, multiple });
  return files.map((file) => localFile(file, file.name));
}

export async function fileInfo(uri: string): Promise<LocalFile> {
  return { uri, name: names.get(uri) ?? '', size: (await contentOf(uri)).size };
}

/** The file's bytes, piece by piece. */
export async function* readFile(uri: string): AsyncGenerator<Uint8Array> {
  const reader = (await contentOf(uri)).stream().getReader();
  for (let piece = await reader.read(); !piece.done; piece = await reader.read()) yield piece.value;
}

/** The file's SHA-256 as hexadecimal text. */
export async function fileHash(uri: string): Promise<string> {
  const hash = sha256.create();
  for await (const piece of readFile(uri)) hash.update(piece);
  return bytesToHex(hash.digest());
}

/** Fetches the address into a file of that name. */
export async function downloadFile(
  url: string,
  name: string,
  headers?: Record<string, string>,
): Promise<LocalFile> {
  const content = await contentOf(url, headers);
  return localFile(content, name || decodeURIComponent(new URL(url).pathname.split('/').pop()!));
}

/** A browser has no album: the picture is downloaded. */
export const saveToAlbum = async (uri: string, name = ''): Promise<void> =>
  download(await contentOf(uri), name || `kinmora-${Date.now()}`);

/** Puts a copy where the member wants it; false when they change their mind. */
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
  // The browser reads the content after the click.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}

/** Sends the file as the whole body of a request and answers the status. */
export async function putFile(uri: string, url: string, headers: Record<string, string>): Promise<number> {
  const file = await contentOf(uri);
  const data = file.slice(0, file.size, headers['Content-Type']);
  const answer = await transfer(axios, { method: 'PUT', url, headers, data, responseType: 'text' });
  return isWebPage(answer.headers['content-type']) ? 0 : answer.status;
}
