/*
 * Puts file operations from `files` behind one module object, mostly by adapting arguments and
 * results. Files are passed around by local address, and `download` returns a `LocalFile` for a
 * remote one. Errors reach the caller as rejections.
 */
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { chooseDocuments, downloadFile, fileHash, fileInfo, readFile, saveCopy, saveToAlbum } from './files';
import { handOver } from './handOver';
import type { LocalFile } from './types';

/** Operations on the member's files: choosing, reading, hashing, downloading and saving. */
export const AttachmentFileModule = handOver('AttachmentFileModule', {
  openDocumentPicker: ({ multiple, images }: { multiple: boolean; images: boolean }): Promise<LocalFile[]> =>
    chooseDocuments(images ? 'image/*' : '*/*', multiple),

  stat: (uri: string): Promise<{ size: number; name: string }> => fileInfo(uri),

  /** Returns the first bytes as hexadecimal text. */
  async readHeadBytes(uri: string, count: number): Promise<string> {
    let head = new Uint8Array();
    for await (const piece of readFile(uri)) {
      // Takes no more than is still missing. With a `count` of 4 and pieces of 3 bytes, it takes
      // 3, then 1, and stops reading. A shorter file gives all its bytes, an empty one an empty
      // text.
      head = Uint8Array.from([...head, ...piece.subarray(0, count - head.length)]);
      if (head.length >= count) break;
    }
    return bytesToHex(head);
  },

  sha256: (uri: string): Promise<string> => fileHash(uri),

  sha256Text: async (text: string): Promise<string> => bytesToHex(sha256(utf8ToBytes(text))),

  download: (url: string, options: { headers?: Record<string, string> }, name: string): Promise<LocalFile> =>
    downloadFile(url, name, options.headers),

  async saveToGallery(uri: string, name: string, _mime: string): Promise<{ name: string }> {
    await saveToAlbum(uri, name);
    return { name };
  },

  async saveAs(uri: string, name: string): Promise<{ cancelled?: true; saved?: true; name?: string }> {
    // A false result from `saveCopy` counts as cancelled, whereas a rejection passes through to
    // the caller.
    return (await saveCopy(uri, name)) ? { saved: true, name } : { cancelled: true };
  },
});
