import { bytesToHex } from '@noble/hashes/utils.js';
import { CryptoDigestAlgorithm, digest } from 'expo-crypto';
import { getDocumentAsync } from 'expo-document-picker';
import { Directory, File } from 'expo-file-system';
import { Asset, requestPermissionsAsync } from 'expo-media-library';
import { isWebPage, whileMoving } from './exchange';
import { newFolder } from './newFolder';
import type { LocalFile } from './types';

const isLocal = (uri: string) => !/^https?:/i.test(uri);

/** The original names of chosen files, by address. Their copies on the device have other names. */
const names = new Map<string, string>();

/** Resolves with an empty list if the member chooses none. */
export async function chooseDocuments(type: string, multiple: boolean): Promise<LocalFile[]> {
  const { assets } = await getDocumentAsync({ type, multiple });
  return (assets ?? []).map(({ uri, name, size }) => {
    names.set(uri, name);
    return { uri, name, size: size ?? new File(uri).size };
  });
}

export async function fileInfo(uri: string): Promise<LocalFile> {
  const file = new File(uri);
  return { uri, name: names.get(uri) ?? file.name, size: file.size };
}

/**
 * Returns the file's SHA-256 as hexadecimal text. Native code calculates it, because JavaScript would block the
 * app for seconds.
 */
export async function fileHash(uri: string): Promise<string> {
  const hash = await digest(CryptoDigestAlgorithm.SHA256, await new File(uri).bytes());
  return bytesToHex(new Uint8Array(hash));
}

/** Yields the file's bytes in chunks. */
export async function* readFile(uri: string): AsyncGenerator<Uint8Array> {
  const handle = new File(uri).open();
  try {
    for (let piece = handle.readBytes(PIECE); piece.length > 0; piece = handle.readBytes(PIECE)) yield piece;
  } finally {
    handle.close();
  }
}

const PIECE = 1024 * 1024;

/** Downloads the address to a file with this name. */
export async function downloadFile(
  url: string,
  name: string,
  headers?: Record<string, string>,
): Promise<LocalFile> {
  const folder = newFolder();
  const target = name ? new File(folder, name.replace(/[\\/]/g, '_')) : folder;
  const file = await whileMoving((signal, onProgress) =>
    File.downloadFileAsync(url, target, { headers, signal, onProgress }),
  );
  return { uri: file.uri, name: name || file.name, size: file.size };
}

/** Saves a copy in the photo album. Rejects if the member doesn't allow it. */
export async function saveToAlbum(uri: string, name = ''): Promise<void> {
  const { granted } = await requestPermissionsAsync(true);
  if (!granted) throw new Error('需要存储权限才能保存到相册');
  const file = isLocal(uri) ? uri : (await downloadFile(uri, name || 'picture.jpg')).uri;
  await Asset.create(file.replace(/[^\w.\-()%/:]/gu, escaped));
}

/**
 * Escapes a character that may stand in an address as it is. Android finds no type for a picture whose name
 * contains such a character, and then refuses it.
 */
function escaped(character: string): string {
  const code = encodeURIComponent(character);
  return code === character ? `%${character.charCodeAt(0).toString(16)}` : code;
}

/** Saves a copy in a folder that the member chooses. Resolves with false if they cancel. */
export async function saveCopy(uri: string, name: string): Promise<boolean> {
  const folder = await Directory.pickDirectoryAsync().catch(() => undefined);
  if (!folder) return false;
  // For any other type, Android would add another extension to the name.
  const copy = folder.createFile(name, 'application/octet-stream');
  copy.write(await new File(uri).bytes());
  return true;
}

/** Uploads the file as the body of a request, and returns the status. */
export async function putFile(uri: string, url: string, headers: Record<string, string>): Promise<number> {
  const answer = await whileMoving((signal, onProgress) =>
    new File(uri).upload(url, { httpMethod: 'PUT', headers, signal, onProgress }),
  );
  const [, type] = Object.entries(answer.headers).find(([name]) => /^content-type$/i.test(name)) ?? [];
  return isWebPage(type) ? 0 : answer.status;
}
