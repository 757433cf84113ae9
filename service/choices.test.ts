import { industries } from '../src/store/industries';
import { provinces } from '../src/store/regions';
import { content } from './content';

// Filters and forms offer only these values, so others in the sample could never be found or chosen again.

const cities = new Map(provinces.map(({ name, city }) => [name, city.map((entry) => entry.name)]));
const subIndustries = new Map(industries.map(({ key, values }) => [key, values]));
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
  const unknown = (records as Place[]).flatMap(({ province, city, hq_city }) => [
    ...(province && !cities.get(province)?.includes(city!) ? [`${province} ${city}`] : []),
    ...[city, hq_city].filter((name) => name && !everyCity.includes(name)),
  ]);
  expect(unknown).toEqual([]);
});

test('every industry of the sample content can be chosen', () => {
  const unknown = (records as Trade[]).filter(
    ({ industry, sub_industry }) =>
      industry &&
      !(sub_industry ? subIndustries.get(industry)?.includes(sub_industry) : subIndustries.has(industry)),
  );
  expect(unknown).toEqual([]);
});
