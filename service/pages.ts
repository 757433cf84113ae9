import { createHash } from 'node:crypto';
import qrcode from 'qrcode-generator';
import { content } from './content';
import { type Meetup, meetups } from './events/meetups';
import { posts } from './projects/posts';
import { orNotFound } from './route';
import type { Service } from './server';

interface Section {
  title: string;
  text: string;
}

const escaped = (text: string) =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('"', '&quot;');

/**
 * Inside the app, the page reports links and its own address. The app can then open its own screens for links
 * to the mobile site, and notice the return from a payment. The steps of a payment replace each other: otherwise
 * the browser's Back would first undo them, after the frame has closed.
 */
const LINKS = `
  if (parent !== self) parent.postMessage({ address: location.href }, '*');
  if (parent !== self) addEventListener('click', (event) => {
    const link = event.target.closest('a');
    if (!link) return;
    const isStep = document.body.className === 'middle';
    const opensApp = link.pathname === '/';
    if (opensApp || isStep) event.preventDefault();
    parent.postMessage({ address: link.href }, '*');
    if (isStep && !opensApp) location.replace(link.href);
  });
`;

/** Protects pages with texts of members: only the script above runs, and it has no access to the app's page. */
const SANDBOX = [
  'sandbox allow-scripts',
  "default-src 'none'",
  'img-src http: https:',
  "style-src 'unsafe-inline'",
  `script-src 'sha256-${createHash('sha256').update(LINKS).digest('base64')}'`,
].join('; ');

/** A small page in the style of the app, which shows it in its web view. */
export const htmlPage = (title: string, body: string, look = '') => `<!doctype html>
<html lang="zh-CN">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${escaped(title)}</title>
<style>
  /* Inside the app, a computer's scroll bar would take room from the text. */
  @media (max-width: 600px) { html { scrollbar-width: none; } }
  body { margin: 0 auto; padding: 10px 20px 60px; max-width: 640px; background: #fff; color: #1f2126;
    font: 15px/24px "Noto Sans SC", "Noto Sans CJK SC", -apple-system, BlinkMacSystemFont, "Segoe UI", Roboto, Helvetica, Arial, sans-serif; }
  h1 { margin: 10px 0 20px; font-size: 24px; line-height: 32px; }
  h2 { margin: 24px 0 6px; font-size: 16px; line-height: 22px; }
  p { margin: 0; color: #5c6173; }
  a { display: block; margin-top: 10px; padding: 12px 15px; border-radius: 5px; background: #f2f6ff;
    color: #2f66db; text-decoration: none; }
  article p { margin-bottom: 12px; color: #1f2126; font-size: 16px; line-height: 26px; overflow-wrap: anywhere; }
  article blockquote { margin: 0; padding-left: 24px; }
  article ul, article ol { padding-left: 26px; font-size: 16px; line-height: 26px; }
  article img { display: block; max-width: 100%; height: auto; margin: 12px auto; border-radius: 5px; }
  article + a { margin-top: 40px; }
  article a { display: inline; margin: 0; padding: 0; background: none; text-decoration: underline; }
  .middle { text-align: center; }
  .middle h1 { margin-top: 60px; font-size: 18px; }
  .middle a { text-align: center; }
  .middle a.main { margin-top: 40px; background: #2f66db; color: #fff; }
  .amount { margin: 20px 0; color: #1f2126; font-size: 40px; line-height: 56px; font-weight: 600; }
</style>
<body class="${look}">
<h1>${escaped(title)}</h1>
${body}
<script>${LINKS}</script>
</html>`;

const sectionsOf = (sections: Section[]) =>
  sections.map(({ title, text }) => `<h2>${escaped(title)}</h2><p>${escaped(text)}</p>`).join('\n');

function codeSection({ title, code, venue }: Meetup): string {
  const picture = qrcode(0, 'M');
  picture.addData(code);
  picture.make();
  return `<h2>${escaped(title)}</h2><p>${escaped(venue.name)}</p>${picture.createSvgTag(6, 12)}`;
}

/** Returns a link to the mobile site. Its parameters say what to open. */
const link = (text: string, target: Record<string, string | number>) =>
  `<a href="/?${new URLSearchParams(Object.entries(target).map(([key, value]) => [key, String(value)]))}">${escaped(text)}</a>`;

const { agreement, privacy, about } = content.service as unknown as Record<
  'agreement' | 'privacy',
  { title: string; sections: Section[] }
> & { about: string };

const changes: Section[] = [
  { title: '第三版', text: '写清楚了聊天内容只有在你举报时才会被查看。' },
  { title: '第二版', text: '注销以后，资料在三十天内删除。' },
  { title: '第一版', text: '写明我们收集什么、用来做什么。' },
];

/** The pages that the app opens from its settings, notices and sign-in. */
export function pages({ http, world }: Service) {
  const all: Record<string, () => string> = {
    terms: () => htmlPage(agreement.title, sectionsOf(agreement.sections)),
    privacy: () => htmlPage(privacy.title, sectionsOf(privacy.sections)),
    // Payments and credit checks end here. The app closes the page when it sees this address. In a window of
    // its own, the page sends a message to the app instead.
    return: () =>
      htmlPage(
        '已完成',
        `<p>可以回到 Kinmora 了。</p>
        <script>new BroadcastChannel('kinmora-return').postMessage('returned')</script>`,
      ),
    // Stands in for the customer service's chat in WeChat.
    support: () =>
      htmlPage(
        'Kinmora客服',
        '<p>这里是本地服务，代替微信里的客服会话。真实环境中，会有人在这里回答你。</p>',
      ),
    // The QR codes for checking in at the events that are under way.
    codes: () => {
      const running = meetups(world).filter(({ status }) => status === 'happening');
      return htmlPage(
        '签到二维码',
        running.map(codeSection).join('\n') || '<p>现在没有进行中的活动。</p>',
        'middle',
      );
    },
    'privacy-history': () => htmlPage('隐私协议的修改记录', sectionsOf(changes)),
    about: () => {
      const links = [
        link('看看大家在做的项目', { check_idea: 1, idea_id: world.projects[0]!.id }),
        link('看看最近的活动', { check_events: 1, event_id: world.events[0]!.id }),
      ];
      return htmlPage('关于Kinmora', `<p>${escaped(about)}</p>\n${links.join('\n')}`);
    },
  };
  // Articles of members, at addresses that can be shared.
  http.get<{ Params: { id: string } }>('/blog/:id', (request, reply) => {
    const post = posts(world).find(({ id, kind }) => kind === 'article' && id === Number(request.params.id));
    const { by, text, article } = orNotFound(post, '文章');
    const [first = '', ...rest] = text.split('\n');
    const title = article?.title ?? (rest.length ? first : `${by.name}写的`);
    const lines = (rest.length ? rest : [first]).map((line) => `<p>${escaped(line)}</p>`).join('\n');
    const author = link(`认识一下${by.name}`, { check_user: 1, user_id: by.id });
    const body = `<article>${article?.html ?? lines}</article>\n${author}`;
    return reply
      .type('text/html; charset=utf-8')
      .header('content-security-policy', SANDBOX)
      .send(htmlPage(title, body));
  });
  for (const [path, name] of [
    ['/eula', 'terms'],
    ['/privacy', 'privacy'],
    ['/about_us', 'about'],
  ] as const) {
    http.get(path, (_request, reply) => reply.type('text/html; charset=utf-8').send(all[name]!()));
  }
  http.get<{ Params: { name: string } }>('/pages/:name', (request, reply) => {
    const { name } = request.params;
    const page = orNotFound(Object.hasOwn(all, name) ? all[name] : undefined, '页面');
    return reply.type('text/html; charset=utf-8').send(page());
  });
}
