import { Directory, Paths } from 'expo-file-system';

/** Creates an empty folder, so that a file in it can have any name. The system deletes it if space runs out. */
export function newFolder(): Directory {
  const folder = new Directory(Paths.cache, `files-${Date.now()}-${Math.random().toString(36).slice(2)}`);
  folder.create({ intermediates: true });
  return folder;
}
