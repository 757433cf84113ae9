/** What an article is made of, with the elements that mean the same. */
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
/** Their text is no part of what is read. */
const DROPPED = /^(script|style|title|template|noscript|iframe|object|svg|math|textarea|select|xml|o:.+)$/i;
const HEADING = /^H[1-6]$/;
const ALIGNED = /^(left|right|center|justify)$/;

/** Other programs write bold and the like as styles. Theirs go, but what they mean stays. */
function marksOf({ style, tagName }: HTMLElement): string[] {
  const line = style.textDecorationLine || style.textDecoration;
  return [
    HEADING.test(tagName) || style.fontWeight === 'bold' || Number(style.fontWeight) >= 600 ? 'b' : '',
    style.fontStyle === 'italic' ? 'i' : '',
    line.includes('underline') && tagName !== 'A' ? 'u' : '',
    line.includes('line-through') ? 's' : '',
  ].filter(Boolean);
}

/** The element that stands for a foreign one; nothing where only its content stays. */
function counterpart(source: HTMLElement): HTMLElement | undefined {
  const { tagName, style } = source;
  const name = HEADING.test(tagName) ? 'p' : KEPT[tagName];
  if (!name) return undefined;
  // A frame around paragraphs is none itself; "not bold" around a whole text neither.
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
    // Others lie on the device that the text was copied on.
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
 * Builds anew what an article may hold, from whatever was pasted or stored: nothing of the source itself gets into
 * the page, so nothing in it can act there.
 */
export function cleanFragment(html: string): DocumentFragment {
  const { body } = new DOMParser().parseFromString(html, 'text/html');
  const fragment = document.createDocumentFragment();
  copyInto(fragment, body);
  return fragment;
}

/** The article as it is sent; empty when nobody would see anything. */
export function cleanHtml(html: string): string {
  const holder = document.createElement('div');
  holder.appendChild(cleanFragment(html));
  const seen = holder.textContent?.trim() || holder.querySelector('img');
  return seen ? holder.innerHTML : '';
}
