/** Whether the address with which another app has opened this one is that of a file. */
export const isFileAddress = (address: string): boolean => /^(content|file):/i.test(address);
