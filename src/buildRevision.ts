declare global {
  /** The build script writes this into the HTML page. */
  var kinmoraBuild: string | undefined;
}

/** Identifies the sources of this build. */
export const BUILD_REVISION = globalThis.kinmoraBuild ?? '0000000000+local';
