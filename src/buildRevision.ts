declare global {
  /** Written into the page by the build script. */
  var kinmoraBuild: string | undefined;
}

/** Names the sources that this build was made of. */
export const BUILD_REVISION = globalThis.kinmoraBuild ?? '0000000000+local';
