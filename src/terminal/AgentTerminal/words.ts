import MarkdownIt, { type Token } from 'markdown-it';
import { normalizeAgentMarkdown } from './markdownPlan';
import type { TerminalMessage } from './view/messages';

/** Reads everything that the host writes. It also changes quotation marks and dots, so there must be only one. */
export const parser = new MarkdownIt({ typographer: true, html: false, linkify: false });

function inLine({ type, content }: Token): string {
  if (type === 'image') return '';
  return type === 'softbreak' || type === 'hardbreak' ? '\n' : content.replaceAll('\u2028', '\n');
}

function wordsOfToken({ type, children, content, info, markup }: Token): string {
  switch (type) {
    case 'inline':
      return children?.map(inLine).join('') ?? content;
    case 'list_item_open':
      return info ? `${info}${markup} ` : '• ';
    case 'fence':
    case 'code_block':
      return content;
    case 'th_close':
    case 'td_close':
      return ' ';
    case 'paragraph_close':
    case 'heading_close':
    case 'tr_close':
      return '\n';
    default:
      return '';
  }
}

/** A formatted text as it is read: without the marks for bold words, lists and the like. */
export const plainWords = (text: string): string =>
  parser.parse(normalizeAgentMarkdown(text), {}).map(wordsOfToken).join('').trim();

/** A reply that is still arriving, with an end for the bold words that the host has begun. */
export function closeMarks(text: string): string {
  const begun = text
    .trimEnd()
    .replace(/[*_~`]+$/, '')
    .replace(/\n[-=+#>\d.\s]*$/, '')
    .trimEnd();
  const isBold = begun.split('**').length % 2 === 0;
  return isBold ? `${begun}**` : begun;
}

/** What the host has said so far, as it is read. */
export const wordsOf = ({ kind, text }: Pick<TerminalMessage, 'kind' | 'text'>): string =>
  plainWords(kind === 'stream' ? closeMarks(text) : text);
