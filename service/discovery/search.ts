/*
 * Finds members by words and filters and lists the people and projects of a themed collection. A
 * search keeps the members who pass every condition, sorts them if a known order is asked for, and
 * cuts out a page before rows are built. Themes are looked up by slug, both for these lists and
 * for the menu route that other code requests.
 */
import type { MemberSearchBody } from '../../src/store/records/home';
import type { SearchOrder } from '../../src/store/searchOrders';
import { content } from '../content';
import { projectRow, published } from '../projects/projects';
import { type Call, orNotFound, paged, type Query, type Routes } from '../route';
import { gate, inRegion, userRow } from '../show';
import { latestFirst, type Member, yearsOf } from '../world';

const themeOf = (slug: unknown) =>
  orNotFound(
    content.service.themes.find((theme) => theme.slug === slug),
    '主题',
  );

/** Returns the route to a themed collection, for the category menu. */
export function themeRoute(slug: string) {
  const { title, lines } = themeOf(slug);
  return { route: 'ThemedCollection', params: { theme: slug, description: [title, ...lines] } };
}

/** Returns the limits of a range such as "5-10年", "50万以下" or "1000万以上". */
function bounds(range: string): [number, number] {
  // "5-10年" gives [5, 10], "50万以下" gives [0, 50] and "1000万以上" gives [1000, Infinity]. An empty
  // range gives [0, Infinity].
  const [low = 0, high = Number.POSITIVE_INFINITY] = (range.match(/\d+/g) ?? []).map(Number);
  return range.endsWith('以下') ? [0, low] : [low, high];
}

function matches(member: Member, query: Query): boolean {
  const { city, industry, experience_category, fund, area, range } = (query.filter ?? {}) as Query;
  const text = [member.name, member.company, member.position, member.role_text, member.kind_label]
    .concat(member.industry, member.sub_industry, member.province, member.city)
    .concat(member.bio, member.seeking, member.skills)
    .join(' ')
    .toLowerCase();
  // An empty query splits into one empty word, which every text includes, so filters work without
  // any words.
  const words = String(query.query ?? '')
    .toLowerCase()
    .split(/\s+/);
  const [fromYear, toYear] = bounds(experience_category ?? '');
  const [fromMoney, toMoney] = bounds(range ?? '');
  const { investor } = member;
  // Years include the lower limit but not the upper: 10 years is outside "5-10年". Money needs a
  // real overlap, so an investor from 100 to 300 does not match a range of 50 to 100.
  return (
    words.every((word) => text.includes(word)) &&
    inRegion(member.city, city) &&
    (!industry || member.industry === industry) &&
    (!experience_category || (yearsOf(member) >= fromYear && yearsOf(member) < toYear)) &&
    (!query.investor || investor !== undefined) &&
    (!fund || investor?.fund === fund) &&
    (!area || Boolean(investor?.areas.includes(area))) &&
    (!range || (investor !== undefined && investor.min < toMoney && investor.max > fromMoney))
  );
}

const ORDERS: Record<SearchOrder, (a: Member, b: Member) => number> = {
  最近活跃: latestFirst(({ activeAt }) => activeAt),
  字母排序: (a, b) => a.name.localeCompare(b.name, 'zh'),
};

function search(call: Call): MemberSearchBody {
  const { world, me, query } = call;
  // The filter makes a new array, so the sort below leaves world.members in its own order.
  const found = world.members.filter(
    (member) => member !== me && member.steps.profile && matches(member, query),
  );
  // An absent or unknown sort finds no entry, and the members then stay in the order of the world.
  const order = ORDERS[query.filter?.sort as SearchOrder];
  const { data, meta } = paged(order ? found.sort(order) : found, query);
  return { data: data.map((member) => userRow(call, member)), meta, ...gate(call) };
}

export const searchRoutes: Routes = {
  'GET /users/search': search,
  'GET /users/new_users': (call) => {
    const { data, meta } = paged(
      call.world.members.filter(({ steps }) => steps.profile).sort(latestFirst(({ joinedAt }) => joinedAt)),
      call.query,
    );
    return { data: data.map((member) => userRow(call, member)), meta };
  },
  'GET /users/seekers_in_collection': (call) =>
    paged(
      themeOf(call.query.theme).people.map((slug) => userRow(call, call.world.member(slug))),
      call.query,
    ),
  'GET /users/hirers_in_collection': (call) =>
    paged(
      published(call.world, themeOf(call.query.theme).projects).map((project) => projectRow(call, project)),
      call.query,
    ),
};
