/** Returns the video unchanged, because phones need an additional native module to compress it. */
export const compressVideo = async (uri: string, _onProgress?: (done: number) => void): Promise<string> =>
  uri;
