/*
 * Gives the app a file system inside a temporary folder of this machine, and moves files between
 * it and the service. Entries hold just an address and look at the disk on each call, so two
 * objects with the same address see the same file. Uploads and downloads go through `send`, as
 * real requests to the local service. Files created in a directory are also noted in
 * `device.saved`.
 */
import {
  closeSync,
  copyFileSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  openSync,
  readFileSync,
  readSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { basename, join } from 'node:path';
import { fileURLToPath, pathToFileURL } from 'node:url';
import type { Device } from './device';
import { send } from './network';

/** Other apps' files have addresses that begin with `content:`. */
const pathOf = (uri: string) => fileURLToPath(uri.replace(/^content:/, 'file:'));

/**
 * Stands in for the native part of `expo-file-system`. A folder on this machine serves as the phone's storage.
 */
export function createFiles(device: Device) {
  const { SharedObject } = globalThis.expo;
  // Each call makes a new folder, so separate phones share no files. It is removed with all its
  // contents after the tests.
  const home = mkdtempSync(join(tmpdir(), 'phone-'));
  afterAll(() => rmSync(home, { recursive: true }));
  const folder = (name: string) => {
    mkdirSync(join(home, name));
    return pathToFileURL(join(home, name)).href;
  };

  class Entry extends SharedObject {
    constructor(readonly uri: string) {
      super();
    }
    get path() {
      return pathOf(this.uri);
    }
    get exists() {
      return existsSync(this.path);
    }
    validatePath() {}
    delete() {
      // Throws if nothing exists at the path, since `force` isn't set.
      rmSync(this.path, { recursive: true });
    }
  }

  class FileSystemFile extends Entry {
    get size() {
      // `statSync` would throw for a missing file, which counts as empty here.
      return this.exists ? statSync(this.path).size : 0;
    }
    async copy({ path }: FileSystemFile) {
      copyFileSync(this.path, path);
    }
    bytes = async () => new Uint8Array(readFileSync(this.path));
    write(content: string | Uint8Array) {
      writeFileSync(this.path, content);
    }
    open() {
      const file = openSync(this.path, 'r');
      return {
        readBytes(length: number) {
          const piece = new Uint8Array(length);
          // Each read continues where the last one stopped. A file of 10 bytes read in pieces of 4
          // gives 4, 4, 2 and then 0 bytes, and the empty array marks the end.
          return piece.subarray(0, readSync(file, piece));
        },
        close: () => closeSync(file),
      };
    }
  }

  class FileSystemDirectory extends Entry {
    create() {
      mkdirSync(this.path, { recursive: true });
    }
    createFile(name: string, type: string | null) {
      // Android takes a file without a type for a text and appends the extension.
      const given = type ? name : `${name}.txt`;
      // The name is noted at once, but the file appears on disk only with the first `write`.
      device.saved.push(given);
      return new FileSystemFile(pathToFileURL(join(this.path, given)).href);
    }
  }

  class FileSystemUploadTask extends SharedObject {
    private stop = new AbortController();
    async start(
      url: string,
      { uri }: { uri: string },
      { httpMethod, headers }: { httpMethod: string; headers: object },
    ) {
      // The whole file is read before the request starts, so later changes to it don't reach the
      // service.
      const answer = await send(device, {
        method: httpMethod,
        url,
        headers,
        bytes: readFileSync(pathOf(uri)),
        signal: this.stop.signal,
      });
      return { ...answer, body: String(answer.body) };
    }
    cancel() {
      // Destroys the request under way, which makes `start` reject.
      this.stop.abort();
    }
  }

  return {
    FileSystemFile,
    FileSystemDirectory,
    FileSystemUploadTask,
    FileSystemDownloadTask: SharedObject,
    FileSystemWatcher: SharedObject,
    documentDirectory: folder('documents'),
    cacheDirectory: folder('cache'),
    bundleDirectory: folder('bundle'),
    info: (uri: string) => ({ exists: existsSync(pathOf(uri)) }),
    pickDirectoryAsync: async () => new FileSystemDirectory(folder('chosen')),
    async downloadFileAsync(url: string, { uri }: { uri: string }, { headers = {} } = {}) {
      const { status, body } = await send(device, { method: 'GET', url, headers });
      // Thrown before anything is written, so a failed download leaves an existing target as it
      // was.
      if (status !== 200) throw new Error(`Unable to download a file: response has status ${status}`);
      // In a directory, the file takes its name from the address: `/files/a%20b.pdf?x=1` is saved
      // as `a b.pdf`. A path that doesn't exist yet gives undefined instead of an error and is
      // taken as the file's own path.
      const target = statSync(pathOf(uri), { throwIfNoEntry: false })?.isDirectory()
        ? join(pathOf(uri), decodeURIComponent(basename(new URL(url).pathname)))
        : pathOf(uri);
      writeFileSync(target, body);
      return pathToFileURL(target).href;
    },
    cancelDownloadAsync() {},
  };
}
