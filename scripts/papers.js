// Creates the business plans of the sample projects and the posters of the picture events. Run by hand after a
// change of their texts: node scripts/papers.js
const { mkdirSync, readFileSync } = require('node:fs');
const { join } = require('node:path');
const { chromium } = require('@playwright/test');
const { browser: findBrowser } = require('./browser');

const service = join(__dirname, '../service');
const read = (name) => JSON.parse(readFileSync(join(service, 'content', `${name}.json`), 'utf8'));
/**
 * Embeds the picture as a data URL, because a page filled by setContent() has no address from
 * which a relative path could resolve. The PNG must exist already: scripts/pictures.js renders
 * these folders, so run it first after a change of a drawing.
 */
const picture = (folder, name) =>
  `data:image/png;base64,${readFileSync(join(service, 'pictures', folder, `${name}.png`)).toString('base64')}`;
/**
 * Makes a value fit to stand between tags: "A&B" becomes "A&#38;B". Quotes stay as they are, so
 * don't use it inside attributes.
 */
const text = (value) => String(value).replace(/[&<>]/g, (sign) => `&#${sign.charCodeAt(0)};`);

/**
 * `style` comes last, so its rules win over equally specific ones above. `body` is inserted as it
 * is; callers must pass their texts through text() first.
 */
const page = (width, style, body) => `<!doctype html><meta charset="utf-8"><style>
* { box-sizing: border-box; margin: 0 }
body { width: ${width}px; color: #1f2126; font: 16px/1.7 "Noto Sans CJK SC", sans-serif }
img { display: block }
h1 { word-break: keep-all }
p { text-wrap: pretty }
${style}</style>${body}`;

const POSTER = `
section { padding: 28px 24px 32px }
h1 { font-size: 30px; line-height: 1.3 }
h2 { font-size: 20px; margin-bottom: 14px }
p { margin-top: 14px; color: #5c6173 }
.blue { background: #e3ecfd }
li { display: flex; gap: 16px; padding: 10px 0; list-style: none }
li b { width: 52px; color: #2f66db }
ul { padding: 0 }
.place { background: #f8f9fa }`;

/** Returns two pictures: one with the subject, one with schedule and place. The app shows the date itself. */
const poster = (event) => [
  `<img width="390" src="${picture('events', event.cover)}">
   <section><h1>${text(event.title)}</h1><p>${text(event.text)}</p></section>`,
  `<section class="blue"><h2>当天安排</h2><ul>
   ${event.schedule.map(({ at, what }) => `<li><b>${at}</b><span>${text(what)}</span></li>`).join('')}</ul></section>
   <section class="place"><h2>${text(event.venue.name)}</h2><div>${text(event.venue.address)}</div>
   <p>${text(event.venue.features.join(' · '))}</p></section>`,
];

/**
 * Each article fills one page of 640 × 400 px. What doesn't fit is cut off by `overflow: hidden`
 * instead of flowing onto another page, so look at the PDF after making a text longer.
 */
const PLAN = `
@page { size: 640px 400px; margin: 0 }
article { position: relative; width: 640px; height: 400px; padding: 40px 48px; break-after: page; overflow: hidden }
article:last-child { break-after: auto }
article, p, dl { font-size: 24px; line-height: 1.6 }
h1 { font-size: 44px; line-height: 1.3 }
h2 { font-size: 32px; line-height: 1.4; margin-bottom: 16px }
p { color: #5c6173 }
h1 + p { margin-top: 12px }
small { position: absolute; left: 48px; bottom: 40px; font-size: 22px; color: #5c6173 }
img { position: absolute; right: 48px; border-radius: 12px }
.cover { bottom: 40px }
.face { top: 40px }
.person { width: 380px }
.person b { color: #1f2126 }
.person + p { margin-top: 20px }
.seeking { position: absolute; left: 48px; right: 48px; bottom: 40px; color: #1f2126 }
dl { display: grid; grid-template-columns: 120px 1fr; row-gap: 12px }
dt { color: #5c6173 }
.blue { background: #e3ecfd }`;

/**
 * Returns four pages. The rows of the table keep the order of `facts`. `owner` must be a person
 * from people.json.
 */
function plan(project, owner) {
  const facts = {
    行业: `${project.industry} · ${project.sub_industry}`,
    阶段: project.stage,
    城市: project.city,
    团队: project.team,
    已投入: project.invested,
  };
  const sheets = [
    `<h1>${text(project.title)}</h1><p>${text(project.pitch)}</p>
     <img class="cover" width="136" src="${picture('covers', project.cover)}">
     <small>${text(owner.name)} · ${text(owner.company)}</small>`,
    `<h2>我们在做什么</h2><p>${text(project.text)}</p>`,
    `<h2>现在走到哪里</h2><dl>${Object.entries(facts)
      .map(([name, value]) => `<dt>${name}</dt><dd>${text(value)}</dd>`)
      .join('')}</dl>`,
    `<h2>谁在做</h2><img class="face" width="136" src="${picture('faces', owner.face)}">
     <p class="person"><b>${text(owner.name)}</b><br>${text(owner.role_text)}</p><p>${text(owner.bio)}</p>
     <p class="seeking">正在找：${text(owner.seeking)}</p>`,
  ];
  // Only the cover, at index 0, gets the blue background.
  return sheets.map((sheet, index) => `<article class="${index ? '' : 'blue'}">${sheet}</article>`).join('');
}

async function main() {
  const browser = await chromium.launch({ executablePath: await findBrowser() });
  // Doubles the pixels of the posters: 390 CSS pixels give a PNG 780 pixels wide.
  const tab = await browser.newPage({ deviceScaleFactor: 2 });

  for (const event of read('events').filter((one) => one.posters)) {
    // The index pairs each body with a file name, so `event.posters` needs two names: first the
    // subject, then schedule and place.
    for (const [index, body] of poster(event).entries()) {
      // A full-page screenshot is at least as high as the viewport. The low 300 lets the content
      // decide the height.
      await tab.setViewportSize({ width: 390, height: 300 });
      await tab.setContent(page(390, POSTER, body));
      await tab.screenshot({
        path: join(service, 'pictures/events', `${event.posters[index]}.png`),
        fullPage: true,
      });
    }
  }

  mkdirSync(join(service, 'plans'), { recursive: true });
  const people = read('people');
  for (const project of read('projects').filter((one) => one.plan)) {
    // `project.owner` holds the slug of a person. Without a match, plan() throws at the owner's
    // name.
    const owner = people.find((person) => person.slug === project.owner);
    await tab.setContent(page(640, PLAN, plan(project, owner)));
    await tab.pdf({
      path: join(service, 'plans', `${project.slug}.pdf`),
      preferCSSPageSize: true,
      printBackground: true,
    });
  }
  // The open browser would keep this process from ending.
  await browser.close();
}

main();
