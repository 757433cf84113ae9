export interface TextPiece {
  isURL: boolean;
  word: string;
}

const BYTE = '(?:25[0-5]|2[0-4]\\d|1?\\d?\\d)';
/** Links only begin at the beginning of a word. Otherwise searching long texts would take too long. */
const LINK = new RegExp(
  [
    '(?<![a-z0-9@-]\\.?)(?:https?://)?',
    `(?:(?:${BYTE}\\.){3}${BYTE}(?![a-z0-9])|(?:[a-z0-9-]{0,62}[a-z0-9]\\.)+[a-z]{2,}(?![a-z0-9@-]))`,
    '(?::\\d{1,5})?',
    // Punctuation at the end of a sentence doesn't belong to the address.
    '(?:[/?#][a-z0-9.,_/~#&=;%+?\\-\\\\()]*[a-z0-9_/~#&=%+-])?/?',
  ].join(''),
  'gi',
);

/** Adds a closing bracket to the link if the link contains the opening one. */
function withClosing(text: string, link: string, at: number): string {
  const closes = text[at + link.length] === ')' && link.split('(').length > link.split(')').length;
  return closes ? withClosing(text, `${link})`, at) : link;
}

/** Splits a text into links and the text between them. */
export function piecesOf(text: string): TextPiece[] {
  const pieces: TextPiece[] = [];
  let end = 0;
  const add = (isURL: boolean, word: string) => word && pieces.push({ isURL, word });
  for (const { 0: found, index } of text.matchAll(LINK)) {
    const link = withClosing(text, found, index);
    add(false, text.slice(end, index));
    add(true, link);
    end = index + link.length;
  }
  add(false, text.slice(end));
  return pieces;
}
