import clean from 'sanitize-html';

/** Removes everything from an article except formats, web links and pictures, so that no script can get in. */
export const cleanArticle = (html: string): string =>
  clean(html, {
    allowedTags: ['p', 'br', 'b', 'i', 'u', 's', 'a', 'ul', 'ol', 'li', 'blockquote', 'img'],
    allowedAttributes: { a: ['href'], img: ['src', 'alt', 'width'], '*': ['style'] },
    allowedStyles: { '*': { 'text-align': [/^(left|right|center|justify)$/] } },
    allowedSchemes: ['http', 'https', 'mailto'],
    allowProtocolRelative: false,
    // The editor nests lists a few levels deep. Thousands of levels would take minutes.
    nestingLimit: 30,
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
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean)
    .join('\n');
  return { text, photos };
}
