/** What people paste into a talk, and what quotes a request. */
const SECRETS: [pattern: RegExp, shown: string][] = [
  [/\bBearer\s+[\w.~+/=-]+/gi, 'Bearer [redacted]'],
  [/\beyJ[\w-]{8,}\.[\w-]+\.[\w-]+/g, '[token]'],
  [/\b(?:sk|pk|ak)-[\w-]{8,}/gi, '[key]'],
  [/((?:token|secret|password|api[_-]?key)["']?\s*[:=]\s*["']?)[^\s"'&,;]+/gi, '$1[redacted]'],
  [/(?:https?|wss?):\/\/[^\s"'<>，。；、）]+/gi, '[address]'],
  [/[\w.+-]+@[\w-]+(?:\.[\w-]+)+/g, '[address]'],
  [/(?<!\d)(?:\+?86[\s-]?)?1[3-9]\d([\s-]?)\d{4}\1\d{4}(?!\d)/g, '[phone]'],
];

const withoutSecrets = (text: string) =>
  SECRETS.reduce((clean, [pattern, shown]) => clean.replace(pattern, shown), text);

/** A record as text for the clipboard. It will be sent on, so nothing in it may open a door or name a number. */
export const exportText = (record: object): string =>
  JSON.stringify(record, (_key, value) => (typeof value === 'string' ? withoutSecrets(value) : value), 2);
