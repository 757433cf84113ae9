/**
 * Whether the address with which another app has opened this one is that of a file. Addresses that begin with
 * `file:` don't count, because they could name this app's own files.
 */
export const isFileAddress = (address: string): boolean => /^content:/i.test(address);
