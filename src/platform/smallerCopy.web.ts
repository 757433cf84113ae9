interface Chosen {
  file: File;
  quality: number;
  /** The address of the copy. */
  copy?: Promise<string>;
}

const chosen = new Map<string, Chosen>();

/**
 * Returns the address of a chosen picture. Only a smaller copy of this quality is sent. It is made when the
 * picture is sent, because that can take seconds, in which the member may already be typing.
 */
export function addressOf(file: File, quality?: number): string {
  // A `blob:` address doesn't contain the file's name. A part after "#" doesn't change where it leads, so it can
  // hold the name.
  const uri = `${URL.createObjectURL(file)}#${encodeURIComponent(file.name)}`;
  if (quality !== undefined) chosen.set(uri, { file, quality });
  return uri;
}

/** Returns the address of the copy to send, or the same address if there is none. */
export async function smallerCopy(uri: string): Promise<string> {
  const picture = chosen.get(uri);
  if (!picture) return uri;
  picture.copy ??= compressed(picture.file, picture.quality).then((copy) =>
    copy ? URL.createObjectURL(copy) : uri,
  );
  return picture.copy;
}

/** Returns the picture as a JPEG, or nothing if that isn't smaller or the browser can't read the picture. */
async function compressed(file: File, quality: number): Promise<Blob | undefined> {
  // These can be animated or have no fixed size.
  if (/gif|svg/.test(file.type)) return undefined;
  try {
    const bitmap = await createImageBitmap(file);
    const canvas = new OffscreenCanvas(bitmap.width, bitmap.height);
    const context = canvas.getContext('2d')!;
    context.fillStyle = '#fff';
    context.fillRect(0, 0, bitmap.width, bitmap.height);
    context.drawImage(bitmap, 0, 0);
    const copy = await canvas.convertToBlob({ type: 'image/jpeg', quality });
    return copy.size < file.size ? copy : undefined;
  } catch {
    return undefined;
  }
}
