import type { MessageBody, MessageExt } from '../../store/records/message';

type Fields = Required<MessageBody & MessageExt>;

/** All fields that are numbers. If one is missing here, this doesn't compile. */
const NUMBERS: { [Name in keyof Fields as Fields[Name] extends number ? Name : never]: true } = {
  type: true,
  status: true,
  downloadStatus: true,
  thumbnailDownloadStatus: true,
  duration: true,
  latitude: true,
  longitude: true,
};

/**
 * Returns the fields of a message's `ext` or `body` with the types that the app expects. They come from other
 * members, whose clients may for example send an account as a number.
 */
export function plainFields(record: unknown): Record<string, unknown> {
  if (typeof record !== 'object' || record === null) return {};
  const fields = Object.entries(record).map(([key, value]) => {
    if (Object.hasOwn(NUMBERS, key)) return [key, Number.isFinite(value) ? value : undefined];
    if (typeof value === 'number') return [key, String(value)];
    return [key, typeof value === 'object' ? undefined : value];
  });
  return Object.fromEntries(fields.filter(([, value]) => value !== undefined));
}
