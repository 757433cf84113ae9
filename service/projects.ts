/*
 * Serves the projects: channel lists, collections, search, the detail page, and following,
 * flagging and commenting. Projects live in world.projects and are changed in place; the sample
 * content names them by slug, requests by id. Lists are narrowed and ordered first, then turned
 * into rows by projectRow and cut into pages last. A new project goes through takeProject and
 * waits as pending, and published keeps it out of channels and search until it is accepted.
 * Follows, reports and the chosen order of categories are kept for each member in tables of the
 * world.
 */
import { industries } from '../src/store/industries';
import type {
  BusinessPlan,
  IdeaBody,
  IdeaCollectionRecord,
  IdeaDetailRecord,
  IdeaListBody,
  IdeaListRecord,
  IdeaSearchBody,
} from '../src/store/records/idea';
import { comments, deleteComment, writeComment } from './comments';
import { content, type ProjectContent } from './content';
import { groupRecord } from './investorGroups';
import { needRecord, needsOf } from './needs';
import { notify } from './notices';
import { type Call, notFound, orNotFound, paged, type Query, Refusal, type Routes } from './route';
import {
  ago,
  allSkills,
  commentRecord,
  day,
  face,
  gate,
  inRegion,
  link,
  picture,
  projectSummary,
  skillRecords,
  userRow,
} from './show';
import type { Member, Stored, World } from './world';

export type Project = Stored<ProjectContent>;

/** Members who follow or have reported a project. */
class Readers {
  /**
   * Keyed by the member object itself, so a lookup needs the same object that the world holds.
   */
  private readonly follows = new Map<Member, Set<number>>();
  private readonly reports = new Map<Member, Set<number>>();

  /**
   * The sample lists followed projects by slug. They are stored as ids, which is what follow and
   * ideaDetail compare.
   */
  constructor(world: World) {
    const known = content.service.relations as Record<string, { followed_projects: string[] }>;
    for (const [slug, { followed_projects }] of Object.entries(known)) {
      this.follows.set(
        world.member(slug),
        new Set(followed_projects.map((project) => world.project(project).id)),
      );
    }
  }

  /**
   * Returns the stored set itself, made and saved at the first request, so what a caller adds or
   * deletes lasts. A mere lookup for a new member leaves an empty set behind.
   */
  private static set(all: Map<Member, Set<number>>, member: Member) {
    const set = all.get(member) ?? new Set<number>();
    all.set(member, set);
    return set;
  }

  /** Ids of the projects that the member follows, the latest last. */
  followed = (member: Member) => Readers.set(this.follows, member);

  reported = (member: Member) => Readers.set(this.reports, member);
}

const makeReaders = (world: World) => new Readers(world);
export const readers = (world: World) => world.table(makeReaders);

/**
 * Ids from an address are text: "12" becomes 12, while a word becomes NaN, which equals no id and
 * so ends in not found.
 */
export const projectById = (world: World, id: unknown) =>
  orNotFound(
    world.projects.find((project) => project.id === Number(id)),
    '项目',
  );

/** A project in a list. */
export function projectRow(call: Call, project: Project): IdeaListRecord {
  const owner = call.world.member(project.owner);
  return {
    ...projectSummary(call, project),
    vip: owner.vip,
    funders_group: Boolean(project.investor_group),
    last_accessed_at: ago(call.world, call.world.hoursAgo(owner.active_hours)),
    reviewer_comment: project.reviewer_comment,
  };
}

/**
 * The id is 62001 plus the place in the full list, counted before the channel is filtered. The
 * function ideas subtracts 62001 to find the collection again, so 62003 leads to index 2.
 * Filtering first would shift the ids.
 */
function collectionRows(call: Call, channel: string): IdeaCollectionRecord[] {
  const all = content.service.collections as {
    title: string;
    text: string;
    channel: string;
    projects: string[];
  }[];
  return all.flatMap((collection, index) =>
    collection.channel === channel
      ? {
          type: 'collection' as const,
          id: 62001 + index,
          title: collection.title,
          description: collection.text,
          covers: collection.projects.map((slug) => picture(call, 'covers', call.world.project(slug).cover)),
          total: collection.projects.length,
        }
      : [],
  );
}

const published = (world: World) => world.projects.filter((project) => project.state === 'accepted');

/** The projects of one channel, newest first, with a collection after every fourth. */
function channelRows(call: Call, query: Query) {
  const channel = query.scaling ? 'agency' : 'partner';
  const projects = published(call.world).filter((project) => project.channel === channel);
  // Sorting in place is harmless here, because published and the filter return new arrays and
  // world.projects keeps its order.
  projects.sort((a, b) => a.days_ago - b.days_ago);
  const collections = query.show_collection ? collectionRows(call, channel) : [];
  return projects.flatMap((project, index) => {
    // True for the indexes 3, 7, 11 and so on. Nine projects with three collections show two of
    // them, after the fourth and the eighth project. Fewer than four projects show none, and once
    // the collections run out, shift gives undefined and the row is left out.
    const collection = index % 4 === 3 ? collections.shift() : undefined;
    return [projectRow(call, project), ...(collection ? [collection] : [])];
  });
}

/** Categories in the order that each member has chosen. */
const orders = () => new Map<Member, string[]>();

export function categories({ world, me, url }: Call) {
  // Guests and members who have not chosen an order get an empty list. All categories then share
  // place 0 and stay as industries has them.
  const order = (me && world.table(orders).get(me)) ?? [];
  // With the order 教育, 餐饮, these get the places 0 and 1. Any other name has indexOf -1, which plus
  // 1 is 0, so the right side of || gives 3 and the place is 2. Unlisted categories therefore come
  // last, and the stable sort keeps them in the order of industries.
  const place = (name: string) => (order.indexOf(name) + 1 || order.length + 1) - 1;
  return industries
    .map(({ key }) => ({
      vertical: key,
      icon: url(`/pictures/shortcuts/${ICONS[key] ?? 'rocket-launch'}.png`),
      total: published(world).filter((project) => project.industry === key).length,
    }))
    .sort((a, b) => place(a.vertical) - place(b.vertical));
}

/**
 * A category without an entry gets the rocket-launch icon from categories, so a new industry works
 * without a change here.
 */
const ICONS: Record<string, string> = {
  人工智能: 'circuitry',
  企业服务: 'buildings',
  智能制造: 'factory',
  智能硬件: 'circuitry',
  餐饮: 'storefront',
  消费零售: 'storefront',
  教育: 'graduation-cap',
  医疗健康: 'hand-heart',
  家居建筑: 'buildings',
};

/** What the first page of each project list tells about the project tab. */
export const tabFields = (call: Call) => ({
  ...gate(call),
  login: Boolean(call.me),
  after_click: { action: call.me?.verified.realname === 'approved' ? 'idea_create_page' : 'verify_page' },
  hot_searches: content.service.search.project_hot as string[],
  personal_searches: call.me ? [call.me.industry, call.me.city].filter(Boolean) : [],
  top_search: content.service.search.project_placeholder as string,
  cats: categories(call),
});

function ideas(call: Call): IdeaListBody {
  const { world, query } = call;
  // An opened collection returns only its own rows, in the order of its list, without the banners
  // and tab fields of the channel list.
  if (query.collection_id) {
    // Reverses the numbering in collectionRows. An id outside the list finds no collection and
    // ends in not found.
    const index = Number(query.collection_id) - 62001;
    const collection = orNotFound(content.service.collections[index], '合集');
    const rows = (collection.projects as string[]).map((slug) => projectRow(call, world.project(slug)));
    return paged(rows, query);
  }
  return {
    ...paged(channelRows(call, query), query),
    ...tabFields(call),
    banners: content.service.banners.slice(0, 3).map((banner: { cover: string; open: object }) => ({
      cover: picture(call, 'banners', banner.cover),
      redirect: link(world, banner.open),
    })),
  };
}

function search(call: Call): IdeaSearchBody {
  const { world, query } = call;
  const { city, team_members, investment, sub_vertical, sort, rank } = (query.filter ?? {}) as Query;
  // An empty query splits into one empty word, which every text includes, so a search without
  // words leaves the choice to the filters.
  const words = String(query.query ?? '')
    .toLowerCase()
    .split(/\s+/);
  const found = published(world).filter((project) => {
    const owner = world.member(project.owner);
    const text = [project.title, project.pitch, project.text, project.industry, project.sub_industry]
      .concat(project.city, owner.name, owner.company)
      .join(' ')
      .toLowerCase();
    // Each word must appear somewhere in the joined text, in any order and also in different
    // fields. A filter that is not set lets everything through. The sign 人 is taken off both
    // sides, so a team of "3人" matches "3".
    return (
      words.every((word) => text.includes(word)) &&
      inRegion(project.city, city) &&
      (!query.vertical || project.industry === query.vertical) &&
      (!sub_vertical || project.sub_industry === sub_vertical) &&
      (!investment || project.invested === investment) &&
      (!team_members || project.team.replace('人', '') === team_members.replace('人', ''))
    );
  });
  // Inside search this hides the module's table of the same name, which holds the order of
  // categories. A smaller days_ago or active_hours means more recent, so those two sort upwards,
  // while views and ids sort downwards.
  const orders: Record<string, (a: Project, b: Project) => number> = {
    字母排序: (a, b) => a.title.localeCompare(b.title, 'zh'),
    最近活跃: (a, b) => world.member(a.owner).active_hours - world.member(b.owner).active_hours,
    pop: (a, b) => b.views - a.views,
    new: (a, b) => a.days_ago - b.days_ago,
    create: (a, b) => b.id - a.id,
  };
  // A sort in the filter goes before a rank. If neither names a known order, the projects stay in
  // the order of the world.
  const order = orders[sort ?? rank];
  const rows = (order ? [...found].sort(order) : found).map((project) => projectRow(call, project));
  return { ...paged(rows, query), ...gate(call) };
}

// One project

function planRecord({ world, me, url }: Call, project: Project): BusinessPlan | undefined {
  const { plan } = project;
  if (!plan) return undefined;
  // The owner can open the plan anyway. For others both conditions count: an investor whose role
  // is still pending gets the alert too.
  const closed =
    plan.permission === 'investor_only' &&
    me &&
    me.slug !== project.owner &&
    !(me.kind === 'investor' && me.verified.role === 'approved');
  return {
    url: plan.url ?? url(`/plans/${project.slug}.pdf`),
    name: plan.name,
    permission: plan.permission as BusinessPlan['permission'],
    permission_formatted: content.service.status_texts.plan_permission[plan.permission],
    created_at_formatted: day(world.hoursAgo(project.days_ago * 24)),
    total_viewers: plan.viewers,
    ...(closed && {
      alert: {
        title: '仅认证投资人可看',
        description: '完成投资人认证后，就可以打开这份商业计划书。',
        buttons: [{ title: '去认证', redirect: { check_verification: true } }],
      },
    }),
  };
}

export function ideaDetail(call: Call, project: Project): IdeaDetailRecord {
  const { world, me, url } = call;
  const owner = world.member(project.owner);
  // Compares the objects. For a guest, me is undefined, so the page is not treated as their own.
  const own = me === owner;
  const { prompts } = content.service;
  // Worked out once, because the detail, the mark for new applications and the text against
  // deleting depend on it.
  const group = groupRecord(call, project);
  // Spreading undefined or false adds nothing, so a guest's answer lacks the follow and flag
  // fields altogether, and the texts about deleting reach the owner only.
  return {
    detail: {
      ...projectSummary(call, project),
      bp: planRecord(call, project),
      status: project.state,
      images: project.photos.map((name) => picture(call, 'photos', name)),
      partners_count: project.partners,
      recruit: false,
      description: project.text,
      views_count: project.views,
      followers_count: project.followers,
      updated_at: day(world.hoursAgo(project.days_ago * 24)),
      reviewer_comment: project.reviewer_comment,
      reject_reason: project.reject_reason,
      skills: skillRecords(world, owner.wanted),
      all_skills: [...allSkills(world).values()],
      funders_group: group,
    },
    share_url: url(`/?check_idea=1&idea_id=${project.id}`),
    publisher: userRow(call, owner),
    lean_camp:
      project.stage === '想法'
        ? {
            title: '精益训练营',
            subtitle: '四周，把想法做成能给十个人用的东西',
            image: picture(call, 'banners', 'matching'),
            tip: { title: '每月一期' },
          }
        : undefined,
    job_descriptions: needsOf(world)
      .filter((need) => need.project_id === project.id)
      .map((need) => needRecord(call, need)),
    ...(me && {
      follow_status: readers(world).followed(me).has(project.id),
      own_idea: own,
      user_flagged: readers(world).reported(me).has(project.id),
      current_user_avatar: face(call, me),
      new_applys: Boolean(group?.new_funder),
    }),
    ...(own && {
      alertTextOnCanNotDeleteIdea: group?.approved ? prompts.cannot_delete_project : undefined,
      alertTextOnDeleteIdea: prompts.on_delete_project,
    }),
  };
}

/** Takes a member's form into a project; a changed one goes back to the review. */
export function takeProject(project: Project, { idea, idea_detail }: IdeaBody) {
  // A missing idea becomes an empty object and meets the same refusal as a blank title.
  const { title, cover, city, investment, team_members, partners_count, description, bp } = idea ?? {};
  // Checked before anything is written, so a refused form leaves the project as it was.
  if (!title?.trim() || !description?.trim()) throw new Refusal(422, { error: '请写好项目名称和介绍' });
  const photos = idea_detail?.detail;
  // Object.assign copies undefined as well. That clears the reason of an earlier refusal, and a
  // form without bp removes the plan. A changed plan keeps its count of viewers. The photos are
  // copied before sorting, so the request body stays untouched; without photos in the form, the
  // present ones remain.
  Object.assign(project, {
    title: title.trim(),
    text: description,
    pitch: description.slice(0, 40),
    cover,
    city,
    invested: investment,
    team: team_members,
    partners: partners_count,
    plan: bp && { ...bp, viewers: project.plan?.viewers ?? 0 },
    photos: photos
      ? [...photos].sort((a, b) => a.position - b.position).map(({ url }) => url)
      : project.photos,
    state: 'pending',
    reject_reason: undefined,
  });
}

function create({ world, member, body }: Call) {
  const owner = member();
  const id = world.newId();
  // Industry, stage, channel and the counts are not part of the form, so the values set here stay.
  // The blank title and text only complete the type until takeProject fills them.
  const project: Project = {
    id,
    slug: `project-${id}`,
    owner: owner.slug,
    title: '',
    pitch: '',
    text: '',
    industry: owner.industry,
    sub_industry: owner.sub_industry,
    city: owner.city,
    stage: '想法',
    invested: '',
    team: '',
    partners: 0,
    cover: '',
    photos: [],
    state: 'pending',
    channel: 'partner',
    days_ago: 0,
    views: 0,
    followers: 0,
    need: null,
    comments: [],
  };
  // Comes before the project enters the list: if the form is refused, the error leaves no blank
  // project behind.
  takeProject(project, body);
  world.projects.unshift(project);
  return { after_click: { action: 'idea_create_page' } };
}

function follow(call: Call, on: boolean) {
  const { world, member, params } = call;
  const project = projectById(world, params.id);
  const followed = readers(world).followed(member());
  // A repeated request ends here, so following twice neither raises the count again nor sends the
  // owner a second notice.
  if (followed.has(project.id) === on) return;
  if (on) followed.add(project.id);
  else followed.delete(project.id);
  // Kept in step with the set by hand. Any new way to follow or unfollow has to change both.
  project.followers += on ? 1 : -1;
  if (on) tellOwner(call, project, '关注了你的项目');
}

/** Tells a project's owner what the member did. */
function tellOwner(call: Call, project: Project, what: string) {
  const member = call.member();
  const owner = call.world.member(project.owner);
  // Members who follow or comment on their own project get no notice about it.
  if (owner === member) return;
  notify(call.world, owner, `${member.name} ${what}“${project.title}”`, {
    check_idea: true,
    idea_id: project.id,
  });
}

function comment(call: Call, text: unknown, to?: unknown) {
  const project = projectById(call.world, call.params.id);
  // Written before the owner is told, so a comment that is refused with an error causes no notice.
  // For an answer, to carries the id from comment_id.
  const written = writeComment(call, project.id, text, to);
  tellOwner(call, project, '评论了你的项目');
  return { data: commentRecord(call, written) };
}

export const projectRoutes: Routes = {
  'GET /ideas': ideas,
  'GET /ideas/next_ideas': ideas,
  'GET /ideas/search': search,
  'POST /ideas': create,
  'POST /ideas/shuffle_verticals': (call) => {
    // A request without verticals stores an empty list, which brings back the order of industries.
    // The categories are then computed again, so the answer already shows the change.
    call.world.table(orders).set(call.member(), call.body.verticals ?? []);
    return { cats: categories(call) };
  },
  'GET /ideas/:id': (call) => {
    const project = projectById(call.world, call.params.id);
    // To anyone but the owner, a project that is pending or refused looks as if it did not exist.
    if (project.state !== 'accepted' && call.me?.slug !== project.owner) throw notFound('项目');
    // Counts visits by guests too, but not the owner's. It happens before the record is built, so
    // the number in the answer includes this visit.
    if (call.me?.slug !== project.owner) project.views++;
    return { data: ideaDetail(call, project) };
  },
  'POST /ideas/:id/follow': (call) => follow(call, true),
  'DELETE /ideas/:id/unfollow': (call) => follow(call, false),
  'POST /ideas/:id/flag': ({ world, member, params }) => {
    // The ids are in a set, so flagging the same project again changes nothing.
    readers(world).reported(member()).add(projectById(world, params.id).id);
  },
  'GET /ideas/:id/comments': (call) => {
    // Looking up the project first turns an unknown id into not found instead of an empty page of
    // comments.
    const rows = comments(call.world).of(projectById(call.world, call.params.id).id);
    return paged(
      rows.map((comment) => commentRecord(call, comment)),
      call.query,
    );
  },
  'POST /ideas/:id/comment': (call) => comment(call, call.body.comment),
  'POST /ideas/:id/recomment': (call) => comment(call, call.body.comment, call.body.comment_id),
  'DELETE /ideas/:id/uncomment': (call) => {
    deleteComment(call, call.body.comment_id);
  },
};
