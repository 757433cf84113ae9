/*
 * Serves moments: the feed, the history of a member or subject, and writing, deleting, voting and
 * commenting. A new moment comes either as answers to a form or as a written text. Both are
 * brought into the same `Written` parts, checked for text and for the right to write about the
 * subject, and then put into a post. Votes and comments also go to `tell`, which notifies the
 * author. While the module loads, it checks that `readForm` can read the forms for moments.
 */
import type { FormAnswer, FormField } from '../../src/store/records/form';
import type {
  CreateMomentAlert,
  Momentable,
  MomentForm,
  MomentListBody,
  WrittenMoment,
} from '../../src/store/records/moment';
import { content } from '../content';
import { listingById } from '../recruit/recruits';
import { relations } from '../relations';
import { type Call, orNotFound, paged, Refusal, type Routes, withBody } from '../route';
import { commentRecord } from '../show';
import { allowed, limitText, use } from '../uses';
import { comments, deleteComment, writeComment } from './comments';
import { momentForm, replyForm } from './forms';
import { looksAt } from './investorGroups';
import { tell } from './momentNotifications';
import { momentRecord, newPost, type Post, posts, TABS } from './posts';
import { projectById } from './projectPage';

/**
 * Returns what keeps the member from writing a moment now, or null. Verification comes before the
 * limit, and a VIP who has reached the limit gets no link to the VIP page.
 */
function createAlert({ world, me }: Call): CreateMomentAlert | null {
  if (!me) return null;
  if (me.verified.realname !== 'approved') {
    return { title: content.service.prompts.moment_needs_verification, action: 'verify_page' };
  }
  if (allowed(world, me, 'moments')) return null;
  const title = limitText(me, 'moments');
  return me.vip ? { title } : { title, action: 'vip_page' };
}

/**
 * Returns a filter for the feed: it shows friends, their friends, followed members, and promotions of the
 * service.
 */
function network({ world, me }: Call): (post: Post) => boolean {
  // Visitors who aren't signed in see the posts of everyone.
  if (!me) return () => true;
  const known = relations(world);
  const friends = known.friendsOf(me);
  // The circle reaches two steps. If A knows B, B knows C and C knows D, A sees the posts of C but
  // not those of D, unless A follows D.
  const circle = new Set([
    me,
    ...friends,
    ...friends.flatMap((friend) => known.friendsOf(friend)),
    ...known.follows.from(me).map(({ member }) => member),
  ]);
  return (post) => circle.has(post.by) || post.kind === 'promotion';
}

function feed(call: Call): MomentListBody {
  const { me, query } = call;
  const shown = network(call);
  const tab = (post: Post) =>
    query.type === 'my_moments' ? post.by === me : !query.type || TABS[post.kind] === query.type;
  // The filter makes a copy, so sorting doesn't reorder the shared posts. The sort is stable:
  // topped posts move to the front, and otherwise the order stays.
  const rows = posts(call.world)
    .filter((post) => shown(post) && tab(post))
    .sort((a, b) => Number(b.topped) - Number(a.topped));
  return {
    ...paged(
      rows.map((post) => momentRecord(call, post)),
      query,
    ),
    create_moment_alert: createAlert(call),
  };
}

/** The forms' questions whose answers name a member. */
const ABOUT_MEMBER = '你想推荐谁';
/**
 * `readForm` compares these with the titles of the questions. If a title changes in the forms
 * alone, the member's id is read as that of a project.
 */
const ABOUT_MEMBERS = [ABOUT_MEMBER, '和谁聊过'];

/** Returns the member or project of a history. News of a listing belong to its project. */
function subject({ world }: Call, { type, id }: Momentable) {
  if (type === 'User') return world.memberById(id);
  const project = type === 'Project' ? listingById(world, id).project_id : Number(id);
  return world.projects.find((one) => one.id === project);
}

/**
 * Returns the moments by a member, or those about projects, listings and members, with the form for a new one.
 */
function history(call: Call): MomentListBody {
  const { world, me, query } = call;
  const about: Momentable[] = query.momentables ?? (query.momentable ? [query.momentable] : []);
  // Subjects that don't exist any more are dropped here.
  const subjects = about.flatMap((one) => subject(call, one) ?? []);
  // The second condition tests `about`, not `subjects`, so that a request about an unknown subject
  // gives an empty list instead of everyone's moments.
  const rows = posts(world).filter(
    (post) =>
      (!query.user_id || post.by.id === Number(query.user_id)) &&
      (!about.length || subjects.some(({ id }) => id === post.about?.id)),
  );
  // The first subject alone decides about the form and, unless a member's history is asked for,
  // about `can_update`. Projects have an `owner` and members don't, which tells them apart.
  const [first] = subjects;
  const canUpdate = query.user_id
    ? me?.id === Number(query.user_id)
    : first !== undefined && 'owner' in first && (first.owner === me?.slug || looksAt(world, me, first.id));
  const { forms } = content.service;
  return {
    ...paged(
      rows.map((post) => momentRecord(call, post)),
      query,
    ),
    can_update: canUpdate,
    create_moment_alert: createAlert(call),
    call_for_moment: '写一条最近的进展，关心你的人会看到',
    ...(!first
      ? { form: forms.moment_article }
      : 'owner' in first
        ? {
            form: forms.moment_project,
            form_data: [{ title: '哪个项目', answer: `${first.title}^${first.id}` }],
          }
        : {
            form: forms.moment_member,
            form_data: [{ title: ABOUT_MEMBER, answer: `${first.name}^${first.id}` }],
          }),
  };
}

// `readForm` adds all other answers to the text, so it has to be changed before a form asks for anything else.
for (const [name, form] of Object.entries<FormField[]>(content.service.forms)) {
  // Checking this while the module loads makes a form with an unreadable question fail at the
  // start, not when a member sends it.
  const unread = form.find(({ idea, image, multi, user }) => !(idea || image || multi || user));
  if (name.startsWith('moment_') && unread)
    throw new Error(`readForm can't read the answer to "${unread.title}"`);
}

type Written = Pick<Post, 'text' | 'photos' | 'about'>;

/**
 * Reads a moment from the answers of a form. Lists are pictures, and an answer that ends with "^" and an id
 * names its subject.
 */
function readForm(answers: FormAnswer[]): Written {
  const texts: string[] = [];
  const photos: string[] = [];
  let about: Post['about'];
  for (const { title, answer } of answers) {
    // An answer such as "小王^12" gives the id "12". The answers that `history` fills in have this
    // form. If several answers name a subject, the last one counts.
    const id = typeof answer === 'string' && /\^(\d+)$/.exec(answer)?.[1];
    if (Array.isArray(answer)) photos.push(...answer);
    else if (id) about = { type: ABOUT_MEMBERS.includes(title) ? 'User' : 'Idea', id: Number(id) };
    else texts.push(String(answer));
  }
  return { text: texts.join('\n'), photos, about };
}

/** All members may write about other members, but only its owner and its investors about a project. */
function mayWriteAbout({ world, member }: Call, { type, id }: NonNullable<Post['about']>): boolean {
  const me = member();
  if (type === 'User') return world.memberById(id) !== undefined;
  // A listing's owner is compared as a member, a project's owner by its slug.
  if (type === 'Project') return listingById(world, id).owner === me;
  return projectById(world, id).owner === me.slug || looksAt(world, me, id);
}

function readText({ text, images, momentable: { type, id }, ...forgotten }: WrittenMoment): Written {
  // This fails to compile when `WrittenMoment` gets a field that isn't read here.
  forgotten satisfies Record<string, never>;
  return { text, photos: images ?? [], about: { type, id: Number(id) } };
}

function create(call: Call<MomentForm>) {
  const by = call.member();
  const written = 'form_data' in call.body ? readForm(call.body.form_data) : readText(call.body);
  // Pictures alone aren't enough for a moment.
  if (!written.text.trim()) throw new Refusal(422, { error: '写点什么再发布吧' });
  if (written.about && !mayWriteAbout(call, written.about))
    throw new Refusal(403, { error: '只能写自己的项目' });
  // The checks come first, so a refused moment doesn't use up the member's allowance. Counting and
  // creating share one `once`, so that a repeated request does neither again.
  const post = call.once(() => {
    use(call.world, by, 'moments');
    return newPost(call.world, by);
  });
  const kind = !written.about ? 'article' : written.about.type === 'User' ? 'member' : 'project';
  // This is outside `once`, so a repeated request still fills the post with its own content.
  Object.assign(post, { ...written, kind });
  return { data: momentRecord(call, post), create_moment_alert: createAlert(call) };
}

const postById = ({ world, params }: Call) =>
  orNotFound(
    posts(world).find(({ id }) => id === Number(params.id)),
    '动态',
  );

/** Voting the same way again removes the vote. */
function vote(call: Call, cast: 1 | -1) {
  const post = postById(call);
  const member = call.member();
  // Taking a vote back sends no notification. The map holds one vote per member, so the opposite
  // vote replaces the earlier one.
  if (post.votes.get(member) === cast) {
    post.votes.delete(member);
  } else {
    post.votes.set(member, cast);
    tell(call, post, cast === 1 ? 'upvote' : 'downvote');
  }
  return { data: momentRecord(call, post) };
}

function comment(call: Call, text: string, to?: number) {
  const post = postById(call);
  // The callback gets the finished comment, so the notification about an answer includes the name
  // of the member who was answered.
  const written = writeComment(call, post.id, text, to, ({ text }) => tell(call, post, text));
  return { data: { ...commentRecord(call, written), moment_id: post.id } };
}

export const momentRoutes: Routes = {
  'GET /moments': (call) => {
    const { user_id, momentable, momentables } = call.query;
    // A history isn't limited to the member's circle, as the feed is.
    return user_id || momentable || momentables ? history(call) : feed(call);
  },
  'POST /moments': withBody(momentForm, create),
  'DELETE /moments/:id': (call) => {
    const post = postById(call);
    if (post.by !== call.member()) throw new Refusal(403, { error: '只能删除自己的动态' });
    posts(call.world).splice(posts(call.world).indexOf(post), 1);
  },
  'PUT /moments/:id/upvote': (call) => vote(call, 1),
  'PUT /moments/:id/downvote': (call) => vote(call, -1),
  'GET /moments/:id/comments': (call) => {
    // Looking up the moment first makes an unknown id end as not found, where `of` would give an
    // empty list.
    const rows = comments(call.world).of(postById(call).id);
    return paged(
      rows.map((one) => commentRecord(call, one)),
      call.query,
    );
  },
  'POST /moments/:id/comment': (call) => comment(call, call.written('comment')),
  'POST /moments/:id/recomment': withBody(replyForm, (call) =>
    comment(call, call.body.comment, call.body.comment_id),
  ),
  // Here `id` is that of the comment, not of the moment.
  'DELETE /moments/:id/uncomment': (call) => {
    // `subject` is the id of what was commented on, which the app gets back as the moment's id.
    const { id, subject } = deleteComment(call, call.params.id);
    return { data: { id, moment_id: subject } };
  },
};
