// Writes src/store/regions.ts: China's provinces and their cities, with the short names in common use. Run by
// hand when the divisions change: node scripts/regions.js
const { writeFileSync } = require('node:fs');
const { join } = require('node:path');
const { areaList } = require('@vant/area-data');

const PEOPLES =
  '朝鲜族|土家族|苗族|藏族|羌族|彝族|布依族|侗族|哈尼族|壮族|傣族|白族|景颇族|傈僳族|回族|蒙古族|蒙古|柯尔克孜|哈萨克|黎族';

const short = (name) =>
  name.length < 3
    ? name
    : name
        .replace(/(壮族|回族|维吾尔)?自治区$|特别行政区$|省$|市$|林区$|地区$/, '')
        .replace(new RegExp(`(${PEOPLES})*自治[州县]$`), '')
        .replace(/(?<=..)县$/, '');

/** These are provinces and cities at once, so the app offers no cities within them. */
const CITIES = ['北京', '天津', '上海', '重庆', '香港', '澳门'];

function citiesOf(code, province) {
  if (CITIES.includes(province)) return [province];
  const cities = Object.entries(areaList.city_list)
    .filter(([city]) => city.startsWith(code))
    .flatMap(([city, name]) =>
      // Cities governed directly by the province are listed among the counties.
      name.includes('直辖')
        ? Object.entries(areaList.county_list)
            .filter(([county]) => county.startsWith(city.slice(0, 4)))
            .map(([, county]) => county)
        : [name],
    );
  return [...new Set(cities.map(short))];
}

const lines = Object.entries(areaList.province_list).map(([code, name]) => {
  const province = short(name);
  return `${province} ${citiesOf(code.slice(0, 2), province).join(' ')}`;
});

writeFileSync(
  join(__dirname, '../src/store/regions.ts'),
  `// Written by scripts/regions.js.

export interface Province {
  name: string;
  city: { name: string }[];
}

/** One province a line, followed by its cities. */
const LINES = \`
${lines.join('\n')}
多地域 多地域
\`;

/** The provinces with their cities; the last one, "多地域", stands for several regions. */
export const provinces: Province[] = LINES.trim()
  .split('\\n')
  .map((line) => {
    const [name = '', ...cities] = line.split(' ');
    return { name, city: cities.map((city) => ({ name: city })) };
  });
`,
);
