/** The elements that an article may contain, and others that are replaced by them. */
const KEPT: Record<string, string> = {
  P: 'p',
  DIV: 'p',
  PRE: 'p',
  TR: 'p',
  DT: 'p',
  DD: 'p',
  BR: 'br',
  B: 'b',
  STRONG: 'b',
  I: 'i',
  EM: 'i',
  U: 'u',
  INS: 'u',
  S: 's',
  STRIKE: 's',
  DEL: 's',
  A: 'a',
  UL: 'ul',
  OL: 'ol',
  LI: 'li',
  BLOCKQUOTE: 'blockquote',
  IMG: 'img',
};
const BLOCKS = 'p, div, pre, ul, ol, table, tr, blockquote, h1, h2, h3, h4, h5, h6, section, article';
/** Elements that are removed with their text. */
const DROPPED = /^(script|style|title|template|noscript|iframe|object|svg|math|textarea|select|xml|o:.+)$/i;
const HEADING = /^H[1-6]$/;
const ALIGNED = /^(left|right|center|justify)$/;

/**
 * Other programs write bold and the like as styles. The styles are removed, their meaning is kept as elements.
 */
function marksOf({ style, tagName }: HTMLElement): string[] {
  const line = style.textDecorationLine || style.textDecoration;
  return [
    HEADING.test(tagName) || style.fontWeight === 'bold' || Number(style.fontWeight) >= 600 ? 'b' : '',
    style.fontStyle === 'italic' ? 'i' : '',
    line.includes('underline') && tagName !== 'A' ? 'u' : '',
    line.includes('line-through') ? 's' : '',
  ].filter(Boolean);
}

/** Returns the element that replaces a pasted one, or nothing if only its content is kept. */
function counterpart(source: HTMLElement): HTMLElement | undefined {
  const { tagName, style } = source;
  const name = HEADING.test(tagName) ? 'p' : KEPT[tagName];
  if (!name) return undefined;
  // An element around paragraphs is no paragraph itself. Some programs put a "not bold" `b` around the whole
  // text.
  if (name === 'p' && source.querySelector(BLOCKS)) return undefined;
  if (name === 'b' && /^(normal|[1-5]00)$/.test(style.fontWeight)) return undefined;

  const copy = document.createElement(name);
  if (copy instanceof HTMLAnchorElement) {
    const address = source.getAttribute('href') ?? '';
    if (!/^(https?|mailto):/i.test(address)) return undefined;
    copy.setAttribute('href', address);
  }
  if (copy instanceof HTMLImageElement) {
    const address = source.getAttribute('src') ?? '';
    // Other addresses point to files of the device on which the text was copied.
    if (!/^https?:/i.test(address)) return undefined;
    copy.setAttribute('src', address);
    copy.setAttribute('alt', source.getAttribute('alt') ?? '');
    copy.setAttribute('width', '80%');
  }
  if (ALIGNED.test(style.textAlign)) copy.style.textAlign = style.textAlign;
  return copy;
}

function copyInto(target: Node, source: Node) {
  for (const node of Array.from(source.childNodes)) {
    if (node instanceof Text) target.appendChild(document.createTextNode(node.data.replace(/\u200b/g, '')));
    if (!(node instanceof HTMLElement) || DROPPED.test(node.tagName)) continue;
    let inner: Node = target;
    const copy = counterpart(node);
    if (copy) inner = inner.appendChild(copy);
    for (const mark of marksOf(node)) inner = inner.appendChild(document.createElement(mark));
    copyInto(inner, node);
    if (node.tagName === 'TD' || node.tagName === 'TH') inner.appendChild(document.createTextNode(' '));
  }
}

/**
 * Copies the allowed elements of pasted or stored HTML into new ones. Nothing else gets into the page, so no
 * script can run in it.
 */
export function cleanFragment(html: string): DocumentFragment {
  const { body } = new DOMParser().parseFromString(html, 'text/html');
  const fragment = document.createDocumentFragment();
  copyInto(fragment, body);
  return fragment;
}

/** Returns the article as it is sent. Empty if there is nothing to see in it. */
export function cleanHtml(html: string): string {
  const holder = document.createElement('div');
  holder.appendChild(cleanFragment(html));
  const seen = holder.textContent?.trim() || holder.querySelector('img');
  return seen ? holder.innerHTML : '';
}
