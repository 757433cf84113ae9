import type { MomentPreview, MomentRecord } from '../../src/store/records/moment';
import type { MomentContent } from '../content';
import type { Call } from '../route';
import { ago, isShown, link, picture, summary } from '../show';
import { latestFirst, type Member, type World } from '../world';
import { comments } from './comments';

/** A moment: a short text, often about a project, a listing or a member. */
export interface Post {
  id: number;
  by: Member;
  at: Date;
  text: string;
  photos: string[];
  /** An article, cleaned by `cleanArticle`. `text` is then its beginning. */
  article?: { title: string; html: string };
  kind: MomentContent['kind'];
  about?: { type: 'Idea' | 'User' | 'Project'; id: number };
  /**
   * `up` and `down` are votes from before the start. `votes` are those of members since then: 1 is up, -1 is
   * down.
   */
  up: number;
  down: number;
  votes: Map<Member, 1 | -1>;
  topped: boolean;
  link?: MomentContent['link'];
}

/** All moments, the newest first. */
export const posts = (world: World): Post[] => world.table(samplePosts);

/** Adds an empty moment to the feed. */
export function newPost(world: World, by: Member): Post {
  const post: Post = {
    id: world.newId(),
    by,
    at: world.now(),
    text: '',
    photos: [],
    kind: 'article',
    up: 0,
    down: 0,
    votes: new Map(),
    topped: false,
  };
  posts(world).unshift(post);
  return post;
}

/**
 * Returns up to two sample members who have commented. They are shown by name among those who like the moment.
 */
function fansOf(world: World, { by, comments = [], up }: MomentContent): Member[] {
  const writers = new Set(comments.map((comment) => comment.by).filter((slug) => slug !== by));
  return [...writers].slice(0, Math.min(2, up)).map((slug) => world.member(slug));
}

function samplePosts(world: World): Post[] {
  const aboutProject = (slug: string) => ({ type: 'Idea', id: world.project(slug).id }) as const;
  const fromMoments = world.moments.map((moment): Post => {
    const { about, kind } = moment;
    const fans = fansOf(world, moment);
    return {
      id: moment.id,
      by: world.member(moment.by),
      at: world.hoursAgo(moment.hours_ago),
      text: moment.text,
      photos: moment.photos,
      kind,
      about: !about
        ? undefined
        : kind === 'member'
          ? { type: 'User', id: world.member(about).id }
          : aboutProject(about),
      up: moment.up - fans.length,
      down: moment.down,
      votes: new Map(fans.map((member) => [member, 1])),
      topped: Boolean(moment.topped),
      link: moment.link,
    };
  });
  let note = 45001;
  const fromInvestors = world.projects.flatMap((project) =>
    (project.investor_group?.notes ?? []).map(
      ({ by, days_ago, text, photos }): Post => ({
        id: note++,
        by: world.member(by),
        at: world.hoursAgo(days_ago * 24),
        text,
        photos,
        kind: 'project',
        about: aboutProject(project.slug),
        up: 0,
        down: 0,
        votes: new Map(),
        topped: false,
      }),
    ),
  );
  return [...fromMoments, ...fromInvestors].sort(latestFirst(({ at }) => at));
}

export const postsAbout = (world: World, type: 'Idea' | 'User' | 'Project', id: number) =>
  posts(world).filter((post) => post.about?.type === type && post.about.id === id);

export const postsBy = (world: World, member: Member) => posts(world).filter((post) => post.by === member);

/** The newest moment in the form shown on the page of a member, project or listing. */
export const postPreview = (call: Call, post: Post): MomentPreview => ({
  id: post.id,
  month: post.at.getMonth() + 1,
  day: post.at.getDate(),
  text: post.text,
  images: post.photos.map((name) => picture(call, 'photos', name)),
  attached_link: post.article
    ? { text: '阅读全文', redirect: { check_web: true, web_url: call.url(`/blog/${post.id}`) } }
    : post.link && { text: post.link.text, redirect: link(call.world, post.link) },
});

const TYPES = {
  project: 'fund_raising',
  member: 'user_recommendation',
  article: 'article',
  promotion: 'advertisement',
  note: undefined,
} as const;

/** The tab of the feed that contains a moment. The app puts new moments into their tab by this value. */
export const TABS = {
  project: 'Idea',
  member: 'User',
  article: 'Article',
  promotion: null,
  note: null,
} as const;

/** Returns what a moment is about. A project has the fields of a member, and its `user_id` is its founder's. */
function subjectOf(call: Call, { about, by }: Post): MomentRecord['momentable_info'] {
  const { world } = call;
  if (about?.type === 'User') {
    const member = world.memberById(about.id);
    return member && member !== by
      ? { id: member.id, user_id: member.id, ...summary(call, member) }
      : undefined;
  }
  const project = about?.type === 'Idea' && world.projects.find(({ id }) => id === about.id);
  if (!project || !isShown(call, project)) return undefined;
  const { id } = world.member(project.owner);
  return {
    id,
    user_id: id,
    name: project.title,
    avatar: picture(call, 'covers', project.cover),
    status_role: [project.city, project.invested, project.team].join(' | '),
  };
}

const voters = (post: Post, vote: 1 | -1) =>
  [...post.votes].filter(([, cast]) => cast === vote).map(([member]) => member);

/** Returns names like "甲、乙等46人". */
function named(members: Member[], all: number): string {
  const names = members.slice(0, 2).map(({ name }) => name);
  if (!names.length) return `${all}人`;
  return names.join('、') + (all > names.length ? `等${all}人` : '');
}

export function momentRecord(call: Call, post: Post): MomentRecord {
  const { world, me } = call;
  const written = comments(world).of(post.id);
  const upvoters = post.up + voters(post, 1).length;
  const downvoters = post.down + voters(post, -1).length;
  return {
    ...postPreview(call, post),
    type: TYPES[post.kind],
    momentable_type: TABS[post.kind],
    momentable_info: subjectOf(call, post),
    author_info: { id: post.by.id, ...summary(call, post.by) },
    comment_info: [
      ...(upvoters ? [{ name: '顶', text: named(voters(post, 1), upvoters) }] : []),
      ...(downvoters ? [{ name: '踩', text: `${downvoters}人` }] : []),
      ...written.slice(0, 3).map(({ id, member, text }) => ({ id, name: member.name, text })),
    ],
    upvoters,
    downvoters,
    commenters: written.length,
    vote_status: (me && post.votes.get(me)) ?? null,
    can_delete: post.by === me,
    show_button: true,
    topped_at: post.topped ? ago(world, post.at) : null,
    created_at_friendly: ago(world, post.at),
  };
}
