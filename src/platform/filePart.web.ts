/** A local file as one part of a multipart form. The browser keeps its bytes on disk until they are sent. */
export async function appendFile(
  form: FormData,
  field: string,
  uri: string,
  type: string,
  name = uri,
): Promise<void> {
  const file = await (await fetch(uri)).blob();
  form.append(field, file.slice(0, file.size, type), name);
}
