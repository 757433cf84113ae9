/** @jest-environment node */
import * as home from '../src/store/actions/homeActions';
import * as ideas from '../src/store/actions/ideaActions';
import { fetchProfileTags } from '../src/store/actions/profileActions';
import { industries } from '../src/store/industries';
import { provinces } from '../src/store/regions';
import { startService } from '../test/service';
import { content } from './content';

// Filters and forms offer only these values, so others in the sample could never be found or chosen again.

const cities = new Map(provinces.map(({ name, city }) => [name, city.map((entry) => entry.name)]));
const subIndustries = new Map(industries.map(({ key, values }) => [key, values]));
/**
 * Projects, events, clubs and listings name a city without its province, so theirs can only be
 * looked up across all provinces.
 */
const everyCity = [...cities.values()].flat();

type Place = { province?: string; city?: string; hq_city?: string };
type Trade = { industry?: string; sub_industry?: string };

const records = [
  ...content.people,
  ...content.projects,
  ...content.events,
  ...content.clubs,
  ...content.listings,
];

test('every place of the sample content can be chosen', () => {
  // Only people have a province, and then the city must lie in that very one: a city of another
  // province passes the second check but is reported by the first as "province city". A city found
  // nowhere is reported twice. `city!` only quiets the compiler, so a province without a city is
  // reported as well.
  const unknown = (records as Place[]).flatMap(({ province, city, hq_city }) => [
    ...(province && !cities.get(province)?.includes(city!) ? [`${province} ${city}`] : []),
    ...[city, hq_city].filter((name) => name && !everyCity.includes(name)),
  ]);
  expect(unknown).toEqual([]);
});

test('every industry of the sample content can be chosen', () => {
  // With a sub-industry, the pair must match; without one, a known industry is enough. Records
  // without an industry pass unchecked.
  const unknown = (records as Trade[]).filter(
    ({ industry, sub_industry }) =>
      industry &&
      !(sub_industry ? subIndustries.get(industry)?.includes(sub_industry) : subIndustries.has(industry)),
  );
  expect(unknown).toEqual([]);
});

// And whatever they offer leads to somebody.

const first = { paginate: { page: 1, per: 1 } };

test('every skill that can be chosen belongs to a member', async () => {
  const { as } = await startService();
  const { data } = await as('su-he')(fetchProfileTags());
  const { popular_skills } = content.service;
  const offered = [...popular_skills, ...data!.map(({ name }) => name)];
  // Only `skills` count. A skill that people merely list under `wanted` is reported.
  expect(offered.filter((name) => !content.people.some(({ skills }) => skills.includes(name)))).toEqual([]);
});

test('new members first read the skills of their own industry', async () => {
  const { as, world } = await startService();
  // The loop changes this one record between requests, so it must be the object that the running
  // service reads. With both lists empty, only the industry differs from round to round.
  const me = Object.assign(world.member('su-he'), { skills: [], wanted: [] });
  for (const { key } of industries) {
    me.industry = key;
    const [skill] = (await as(me.slug)(fetchProfileTags())).data!;
    const colleagues = content.people.filter(({ industry }) => industry === key);
    expect(colleagues.flatMap(({ skills }) => skills)).toContain(skill!.name);
  }
});

test('every suggested search and every filter for investors finds somebody', async () => {
  const { as } = await startService();
  // `first` is spread last, so a search can replace the query but not the page size. One row is
  // enough to prove a match.
  const people = async (search: Partial<Parameters<typeof home.fetchSearchList>[0]>) =>
    (await as()(home.fetchSearchList({ query: '', ...search, ...first }))).data!.length > 0;
  const { hot_searches, investor_searches } = await as()(home.fetchUserList(1));
  const empty: string[] = [];
  for (const query of hot_searches!) if (!(await people({ query }))) empty.push(query);
  for (const [name, values] of Object.entries(investor_searches!)) {
    for (const value of values) {
      // The group's name serves as the filter's key, so a value under `fund` is sent as `{ fund:
      // value }`.
      if (!(await people({ investor: true, filter: { [name]: value } }))) empty.push(value);
    }
  }
  for (const query of (await as()(ideas.fetchIdeaList(first))).hot_searches!) {
    if (!(await as()(ideas.fetchSearchList({ query, ...first }))).data!.length) empty.push(query);
  }
  expect(empty).toEqual([]);
});
