type Text = string | null | undefined;

/** A template tag that returns an empty text if one of the values is missing. */
export const phrase = (parts: TemplateStringsArray, ...values: (string | number | null | undefined)[]) =>
  values.some((value) => value === undefined || value === null) ? '' : String.raw({ raw: parts }, ...values);

export const replaceSpaceNewLine = (text: Text) => (text ?? '').replace(/\s/g, '');

const WORD_END = /[\dA-Za-zÀ-ÖØ-öø-ɏ]/;

/**
 * Tidies a description before it is stored: a single space separates Latin words and numbers, and all other
 * white space is removed.
 */
export const tidyBlanks = (text: Text) =>
  (text ?? '').replace(/\s+/g, (blank, at: number, whole: string) =>
    WORD_END.test(whole.charAt(at - 1)) && WORD_END.test(whole.charAt(at + blank.length)) ? ' ' : '',
  );

export const replaceSpaceBeginEnd = (text: Text) => (text ?? '').trim();

export const stringIsEmpty = (text: Text) => replaceSpaceNewLine(text) === '';

/** Creates a function that tests a text without its white space. */
const validator = (rule: RegExp) => (text: Text) => rule.test(replaceSpaceNewLine(text));

export const validateName = validator(/^[\w一-龥]{2,15}$/);
export const validateTag = validator(/^[a-zA-Z0-9一-龥]{1,5}$/);
export const validateCompany = validator(/^[\w()（）\-一-龥]{2,30}$/);
export const validateJob = validator(/^[\w一-龥]{2,30}$/);
export const validateURL = validator(/^[\w./:一-龥]{3,30}$/);

export const validateWechat = (text: Text) => /^[\w-]{5,20}$/.test(text ?? '');

const ATOM = '[^<>()[\\]\\\\.,;:\\s@"]+';
const EMAIL = new RegExp(
  `^(${ATOM}(\\.${ATOM})*|"[^\\n\\r\\u2028\\u2029]+")` +
    '@(\\[\\d{1,3}\\.\\d{1,3}\\.\\d{1,3}\\.\\d{1,3}\\]|([a-zA-Z\\d-]+\\.)+[a-zA-Z]{2,})$',
);

export const validateEmail = (text: Text) => EMAIL.test(text ?? '');
