/** Secrets that members may write in a conversation, or that are part of a quoted request. */
const SECRETS: [pattern: RegExp, shown: string][] = [
  [/\bBearer\s+[\w.~+/=-]+/gi, 'Bearer [redacted]'],
  [/\beyJ[\w-]{8,}\.[\w-]+\.[\w-]+/g, '[token]'],
  [/\b(?:sk|pk|ak)-[\w-]{8,}/gi, '[key]'],
  [/((?:token|secret|password|api[_-]?key)["']?(?:\s*[:=]|\s+is\s)\s*["']?)[^\s"'&,;]+/gi, '$1[redacted]'],
  // "密码是 …", "验证码：…", "口令改成了 …"
  [/((?:密码|口令|验证码)[\p{Script=Han}\s:：=“"]{0,6})[!-~]{4,}/gu, '$1[redacted]'],
  [/(?:https?|wss?):\/\/[^\s"'<>，。；、）]+/gi, '[address]'],
  [/[\w.+-]+@[\w-]+(?:\.[\w-]+)+/g, '[address]'],
  // Identity and bank cards.
  [/(?<![\w-])(?:\d{6} ?\d{8} ?\d{3}[\dXx]|\d{15,19}|(?:\d{4} ){3,4}\d{1,4})(?![\w-])/g, '[card]'],
  [/(?<!\d)(?:\+?86[\s-]?)?1[3-9]\d([\s-]?)\d{4}\1\d{4}(?!\d)/g, '[phone]'],
  // Landlines: with an area code, or after a word for telephone.
  [/(?<![\w-])[(（]?0\d{2,3}[)）]?[\s-]?\d{7,8}(?!\d)/g, '[phone]'],
  [/((?:座机|固话|电话|\btel)[\p{Script=Han}\s:：.]{0,4})\d{3,4}[\s-]?\d{4}(?!\d)/giu, '$1[phone]'],
  // A street, village or estate with its number, and the building, floor and room that follow.
  [
    /[\p{Script=Han}\w]{1,20}(?:[路街道巷弄村]|胡同|小区|花园|大厦)\s?\d+(?:号|弄|巷|栋|幢|座|楼|室)(?:[\p{Script=Han}\w-]{0,8}?(?:栋|幢|座|楼|层|单元|室|号))*\d*/gu,
    '[address]',
  ],
];

const withoutSecrets = (text: string) =>
  SECRETS.reduce((clean, [pattern, shown]) => clean.replace(pattern, shown), text);

/**
 * Returns a record as text for the clipboard. Secrets and personal numbers are removed, since the text will be passed
 * on.
 */
export const exportText = (record: object): string =>
  JSON.stringify(record, (_key, value) => (typeof value === 'string' ? withoutSecrets(value) : value), 2);
