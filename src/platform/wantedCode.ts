import { offerNewVersion } from './newVersion';

/** Passes on code that the member waits for. */
export async function wantedCode<Code>(code: Promise<Code>): Promise<Code> {
  try {
    return await code;
  } catch (error) {
    await offerNewVersion();
    throw error;
  }
}
