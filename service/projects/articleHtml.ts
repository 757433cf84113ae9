import clean from 'sanitize-html';

/** Removes everything from an article except formats, web links and pictures, so that no script can get in. */
export const cleanArticle = (html: string): string =>
  clean(html, {
    allowedTags: ['p', 'br', 'b', 'i', 'u', 's', 'a', 'ul', 'ol', 'li', 'blockquote', 'img'],
    allowedAttributes: { a: ['href'], img: ['src', 'alt', 'width'], '*': ['style'] },
    allowedStyles: { '*': { 'text-align': [/^(left|right|center|justify)$/] } },
    allowedSchemes: ['http', 'https', 'mailto'],
    allowProtocolRelative: false,
  });

/** Returns an article's text in lines, and its pictures, for the moment about it. */
export function plain(html: string): { text: string; photos: string[] } {
  const photos: string[] = [];
  const text = clean(html.replace(/<br[^>]*>|<\/(p|li)>/g, '\n'), {
    allowedTags: [],
    onOpenTag: (name, { src }) => void (name === 'img' && src && photos.push(src)),
  })
    .replaceAll('&nbsp;', ' ')
    .replaceAll('&lt;', '<')
    .replaceAll('&gt;', '>')
    .replaceAll('&amp;', '&')
    .replace(/\s*\n\s*/g, '\n')
    .trim();
  return { text, photos };
}
