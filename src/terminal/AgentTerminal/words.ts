import MarkdownIt, { type Token } from 'markdown-it';
import { normalizeAgentMarkdown } from './markdownPlan';
import type { TerminalMessage } from './view/messages';

/** The parser for all texts of the host. It also replaces quotation marks and dots, so there must be only one. */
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

/** Returns a formatted text without the marks for bold words, lists and the like. */
export const plainWords = (text: string): string =>
  parser.parse(normalizeAgentMarkdown(text), {}).map(wordsOfToken).join('').trim();

/** Closes the marks for bold words that an unfinished reply has opened. */
export function closeMarks(text: string): string {
  const begun = text
    .trimEnd()
    .replace(/[*_~`]+$/, '')
    .replace(/\n[-=+#>\d.\s]*$/, '')
    .trimEnd();
  const isBold = begun.split('**').length % 2 === 0;
  return isBold ? `${begun}**` : begun;
}

/** Returns the text of a message without formatting marks, also while it is still arriving. */
export const wordsOf = ({ kind, text }: Pick<TerminalMessage, 'kind' | 'text'>): string =>
  plainWords(kind === 'stream' ? closeMarks(text) : text);
