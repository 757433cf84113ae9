import { offerNewVersion } from './newVersion';

/** Waits for code that the member needs. If it can't be loaded, checks for a new version of the app. */
export async function wantedCode<Code>(code: Promise<Code>): Promise<Code> {
  try {
    return await code;
  } catch (error) {
    await offerNewVersion();
    throw error;
  }
}
