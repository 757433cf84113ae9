/** The phone can't encode videos without a native module of our own: they are sent as they are. */
export const compressVideo = async (uri: string, _onProgress?: (done: number) => void): Promise<string> =>
  uri;
