/*
 * Serves the public side of projects: the tab with its channels and collections, search, the
 * detail page, following, reporting and comments. Lists start from published, which lets through
 * accepted projects only, and turn each one into a row with projectRow before paging. Routes for a
 * single project mostly begin with openProject, which throws if the viewer can't see it, so
 * nothing is counted or stored for a hidden project. Follows and reports are kept in the shared
 * readers sets, and each member's category order in a table of its own.
 */
import { industries } from '../../src/store/industries';
import type {
  IdeaCollectionRecord,
  IdeaListBody,
  IdeaListRecord,
  IdeaSearchBody,
} from '../../src/store/records/idea';
import type { ProjectRank, SearchOrder } from '../../src/store/searchOrders';
import { content } from '../content';
import { countVisit } from '../membership/throughTrain';
import { notify } from '../notices';
import { type Call, orNotFound, paged, type Query, type Routes, withBody } from '../route';
import { ago, commentRecord, gate, inRegion, link, picture, projectSummary } from '../show';
import { latestFirst, type Member, type Project, type World } from '../world';
import { comments, deleteComment, writeComment } from './comments';
import { commentForm, orderForm, projectForm, replyForm, uncommentForm } from './forms';
import { createProject, ideaDetail, openProject, projectById, readers } from './projectPage';

/** A project in a list. */
export function projectRow(call: Call, project: Project): IdeaListRecord {
  // The row's last access time is the owner's latest activity, not a visit to the project.
  const owner = call.world.member(project.owner);
  return {
    ...projectSummary(call, project),
    vip: owner.vip,
    funders_group: Boolean(project.investor_group),
    last_accessed_at: ago(call.world, owner.activeAt),
    reviewer_comment: project.reviewer_comment,
  };
}

function collectionRows(call: Call, channel: string): IdeaCollectionRecord[] {
  const all = content.service.collections as {
    title: string;
    text: string;
    channel: string;
    projects: string[];
  }[];
  // The index must be the position in the full list, because ideas turns the id back into that
  // position: the third collection gets 62003, and 62003 - 62001 gives index 2. Filtering by
  // channel before numbering would make ids open the wrong collection.
  return all.flatMap((collection, index) => {
    if (collection.channel !== channel) return [];
    const projects = published(call.world, collection.projects);
    return {
      type: 'collection' as const,
      id: 62001 + index,
      title: collection.title,
      description: collection.text,
      covers: projects.map((project) => picture(call, 'covers', project.cover)),
      total: projects.length,
    };
  });
}

/** Returns the public projects, or those among them with the given slugs. */
export const published = (world: World, slugs?: string[]) =>
  (slugs ? slugs.map((slug) => world.project(slug)) : world.projects).filter(
    (project) => project.state === 'accepted',
  );

const newestFirst = latestFirst(({ publishedAt }: Project) => publishedAt);

/** Returns the projects of one channel, newest first, with a themed collection after every fourth. */
function channelRows(call: Call, query: Query) {
  const channel = query.scaling ? 'agency' : 'partner';
  const projects = published(call.world).filter((project) => project.channel === channel);
  // Sorts the new array made by the filter, so world.projects keeps its own order.
  projects.sort(newestFirst);
  const collections = query.show_collection ? collectionRows(call, channel) : [];
  return projects.flatMap((project, index) => {
    // Indexes 3, 7, 11 and so on take the next collection until none is left. With nine projects,
    // collections follow the fourth and eighth, and further ones don't appear; with fewer than
    // four projects, none does.
    const collection = index % 4 === 3 ? collections.shift() : undefined;
    return [projectRow(call, project), ...(collection ? [collection] : [])];
  });
}

/** The categories in each member's own order. */
const orders = () => new Map<Member, string[]>();

function categories({ world, me, url }: Call) {
  const order = (me && world.table(orders).get(me)) ?? [];
  // Gives the index in the member's order, or the order's length for a name that isn't in it. With
  // an order of two names, the first gives 0 + 1 - 1 = 0, and an unlisted one gives 0, falls
  // through to 3, and ends as 2. Unlisted names therefore tie after the listed ones, and the
  // stable sort leaves them in the order of industries.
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
 * An industry without an entry gets the rocket icon in categories.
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

/** The fields about the project tab that are part of each list's first page. */
export const tabFields = (call: Call) => ({
  ...gate(call),
  login: Boolean(call.me),
  after_click: { action: call.me?.verified.realname === 'approved' ? 'idea_create_page' : 'verify_page' },
  hot_searches: content.service.search.project_hot,
  personal_searches: call.me ? [call.me.industry, call.me.city].filter(Boolean) : [],
  top_search: content.service.search.project_placeholder,
  cats: categories(call),
});

/**
 * Answers in two forms: with a collection id, only the rows of that collection, and otherwise the
 * channel's rows together with the tab fields and up to three banners.
 */
function ideas(call: Call): IdeaListBody {
  const { world, query } = call;
  if (query.collection_id) {
    // Reverses the numbering in collectionRows. An id outside the list, or one that isn't a
    // number, finds no entry and ends as not found.
    const index = Number(query.collection_id) - 62001;
    const collection = orNotFound(content.service.collections[index], '合集');
    const rows = published(world, collection.projects).map((project) => projectRow(call, project));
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
  // An empty query splits into one empty word, which every text contains, so it matches all
  // projects and leaves the choice to the filters.
  const words = call.written('query').toLowerCase().split(/\s+/);
  const found = published(world).filter((project) => {
    const owner = world.member(project.owner);
    // The fields are joined into one text, so the words of a query may match in different fields,
    // for example one in the title and another in the owner's company.
    const text = [project.title, project.pitch, project.text, project.industry, project.sub_industry]
      .concat(project.city, owner.name, owner.company)
      .join(' ')
      .toLowerCase();
    // Filters that weren't sent are skipped. Team sizes are compared without their unit, so "5人"
    // and "5" are equal.
    return (
      words.every((word) => text.includes(word)) &&
      inRegion(project.city, city) &&
      (!query.vertical || project.industry === query.vertical) &&
      (!sub_vertical || project.sub_industry === sub_vertical) &&
      (!investment || project.invested === investment) &&
      (!team_members || project.team.replace('人', '') === team_members.replace('人', ''))
    );
  });
  const orders: Record<SearchOrder | ProjectRank, (a: Project, b: Project) => number> = {
    字母排序: (a, b) => a.title.localeCompare(b.title, 'zh'),
    最近活跃: latestFirst(({ owner }) => world.member(owner).activeAt),
    pop: (a, b) => b.views - a.views,
    new: newestFirst,
    create: (a, b) => b.id - a.id,
  };
  // A sort takes precedence over a rank. If neither names a known order, the result stays in the
  // order of world.projects.
  const order = orders[(sort ?? rank) as SearchOrder | ProjectRank];
  const rows = (order ? [...found].sort(order) : found).map((project) => projectRow(call, project));
  return { ...paged(rows, query), ...gate(call) };
}

function follow(call: Call, on: boolean) {
  const { world, member, params } = call;
  // Following needs a project that the viewer can see. Unfollowing needs only one that isn't
  // archived, so a member can still drop a project that went back to review.
  const project = on ? openProject(call) : projectById(world, params.id);
  const followed = readers(world).followed(member());
  // A repeated request stops here, before the count changes and the owner is told. Following twice
  // therefore adds one follower, and unfollowing without having followed subtracts none.
  if (followed.has(project.id) === on) return;
  if (on) followed.add(project.id);
  else followed.delete(project.id);
  project.followers += on ? 1 : -1;
  if (on) tellOwner(call, project, '关注了你的项目');
}

/** Notifies a project's owner about an action of the member. */
function tellOwner(call: Call, project: Project, what: string) {
  const member = call.member();
  const owner = call.world.member(project.owner);
  // Owners get no notice about what they do on their own project.
  if (owner === member) return;
  notify(call.world, member, owner, `${what}“${project.title}”`, {
    check_idea: true,
    idea_id: project.id,
  });
}

function comment(call: Call, text: string, to?: number) {
  const project = openProject(call);
  // Comments are found by a bare id, for moments as well as projects, so the two must never share
  // an id. The notice is passed as a callback, which leaves it to writeComment whether and when
  // the owner hears of the comment.
  const written = writeComment(call, project.id, text, to, () => tellOwner(call, project, '评论了你的项目'));
  return { data: commentRecord(call, written) };
}

export const projectRoutes: Routes = {
  'GET /ideas': ideas,
  'GET /ideas/next_ideas': ideas,
  'GET /ideas/search': search,
  'POST /ideas': withBody(projectForm, createProject),
  'POST /ideas/shuffle_verticals': withBody(orderForm, (call) => {
    // Stored before categories runs, so the answer already has the new order.
    call.world.table(orders).set(call.member(), call.body.verticals);
    return { cats: categories(call) };
  }),
  'GET /ideas/:id': (call) => {
    const project = openProject(call);
    // Guests have no slug, so their visits count, and the owner's don't. The count rises before
    // the page is built, so views_count includes the present visit.
    if (call.me?.slug !== project.owner) project.views++;
    countVisit(call.world, call.me, project.id);
    return { data: ideaDetail(call, project) };
  },
  'POST /ideas/:id/follow': (call) => follow(call, true),
  'DELETE /ideas/:id/unfollow': (call) => follow(call, false),
  'POST /ideas/:id/flag': (call) => {
    // Reports are kept in a set, so reporting the same project again changes nothing.
    readers(call.world).reported(call.member()).add(openProject(call).id);
  },
  'GET /ideas/:id/comments': (call) => {
    const rows = comments(call.world).of(openProject(call).id);
    return paged(
      rows.map((comment) => commentRecord(call, comment)),
      call.query,
    );
  },
  'POST /ideas/:id/comment': withBody(commentForm, (call) => comment(call, call.body.comment)),
  'POST /ideas/:id/recomment': withBody(replyForm, (call) =>
    comment(call, call.body.comment, call.body.comment_id),
  ),
  'DELETE /ideas/:id/uncomment': withBody(uncommentForm, (call) => {
    deleteComment(call, call.body.comment_id);
  }),
};
