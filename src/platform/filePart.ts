/** A local file as one part of a multipart form; the phone reads it while sending. */
export async function appendFile(form: FormData, field: string, uri: string, type: string): Promise<void> {
  form.append(field, { uri, name: uri, type } as unknown as Blob);
}
