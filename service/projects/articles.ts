import type { DraftAnswer } from '../../src/store/records/article';
import { Refusal, type Routes, withBody } from '../route';
import type { Member } from '../world';
import { cleanArticle, plain } from './articleHtml';
import { articleForm } from './forms';
import { newPost, type Post, posts } from './posts';

const drafts = () => new Map<Member, DraftAnswer>();

/** The feed shows this many characters of an article. The rest is on its own page. */
const PREVIEW = 120;

export const articleRoutes: Routes = {
  'GET /articles/draft': ({ world, member }): DraftAnswer => world.table(drafts).get(member()) ?? {},
  'POST /articles': withBody(articleForm, (call) => {
    const { world, once } = call;
    const by = call.member();
    const { title, body, is_draft, ...forgotten } = call.body;
    forgotten satisfies Record<string, never>;
    const html = cleanArticle(body);
    if (is_draft) {
      world.table(drafts).set(by, { title, draft: html });
      return { message: '草稿已保存' };
    }
    const { text, photos } = plain(html);
    const heading = title.trim();
    if (!heading || !(text || photos.length)) throw new Refusal(422, { error: '请写好标题和正文' });
    world.table(drafts).delete(by);
    const message = '文章已发布';
    // The app keeps an article on the device until it is published. If the answer was lost and the app has
    // restarted, it publishes the same article again.
    const latest = posts(world).find((post) => post.by === by && post.article)?.article;
    if (latest?.title === heading && latest.html === html) return { message };
    Object.assign(
      once(() => newPost(world, by)),
      {
        text: `${heading}\n${text.length > PREVIEW ? `${text.slice(0, PREVIEW)}…` : text}`.trim(),
        article: { title: heading, html },
        photos,
      } satisfies Partial<Post>,
    );
    return { message };
  }),
};
