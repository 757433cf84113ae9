import { smallerCopy } from './smallerCopy';

/** Adds a local file to a form. The browser reads it from the disk while sending. */
export async function appendFile(
  form: FormData,
  field: string,
  uri: string,
  type: string,
  name = uri,
): Promise<void> {
  const file = await (await fetch(await smallerCopy(uri))).blob();
  form.append(field, file.slice(0, file.size, type), name);
}
