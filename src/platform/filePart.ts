/** Adds a local file to a form. The phone reads it while sending. */
export async function appendFile(
  form: FormData,
  field: string,
  uri: string,
  type: string,
  name = uri,
): Promise<void> {
  form.append(field, { uri, name, type } as unknown as Blob);
}
