import type { ArticleBody, DraftAnswer } from '../../src/store/records/article';
import { Refusal, type Routes } from '../route';
import type { Member } from '../world';
import { type Post, posts } from './posts';

const drafts = () => new Map<Member, DraftAnswer>();

/** What remains of an article in a moment: its text in lines, and its pictures. */
function plain(html: string): Pick<Post, 'text' | 'photos'> {
  const photos = [...html.matchAll(/<img[^>]+src="([^"]+)"/g)].map(([, address]) => address!);
  const text = html
    .replace(/<(br|\/p|\/div|\/h\d|\/li)[^>]*>/g, '\n')
    .replace(/<[^>]+>/g, '')
    .replaceAll('&nbsp;', ' ')
    .replaceAll('&lt;', '<')
    .replaceAll('&gt;', '>')
    .replaceAll('&amp;', '&')
    .replace(/\n{2,}/g, '\n')
    .trim();
  return { text, photos };
}

export const articleRoutes: Routes = {
  'GET /articles/draft': ({ world, member }): DraftAnswer => world.table(drafts).get(member()) ?? {},
  'POST /articles': (call) => {
    const { world } = call;
    const by = call.member();
    const { title, body, is_draft } = call.body as ArticleBody;
    if (is_draft) {
      world.table(drafts).set(by, { title, draft: body });
      return;
    }
    const { text, photos } = plain(body ?? '');
    if (!title?.trim() || !text) throw new Refusal(422, { error: '请写好标题和正文' });
    posts(world).unshift({
      id: world.newId(),
      by,
      at: world.now(),
      text: `${title.trim()}\n${text}`,
      photos,
      kind: 'article',
      up: 0,
      down: 0,
      votes: new Map(),
      topped: false,
    });
    world.table(drafts).delete(by);
  },
};
