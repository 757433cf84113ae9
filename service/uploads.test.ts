/** @jest-environment node */
import type { UploadTicket } from '../src/store/records/attachment';
import { createService, type Service } from './server';

/**
 * The tests share one service and one signed-in member, so uploads and tokens last from one test
 * to the next.
 */
let service: Service;
let origin: string;
let token: string;

beforeAll(async () => {
  service = await createService();
  // Port 0 lets the system pick a free port, so the origin can be read only after the service
  // listens.
  await service.http.listen({ port: 0, host: '127.0.0.1' });
  origin = service.http.listeningOrigin;
  token = service.world.signIn(service.world.members[0]!);
});
afterAll(() => service.http.close());

/**
 * The default headers are evaluated at each call, after `beforeAll` has set `token`; passing `{}`
 * uploads as a guest. The status isn't checked, so a refusal arrives as `error`.
 */
async function upload(
  content: string,
  type: string,
  headers: HeadersInit = { authorization: `Bearer ${token}` },
) {
  const form = new FormData();
  // The name ends in .pdf whatever the type is, but the stored ending comes from the type:
  // 'image/jpeg' gives '.jpg', which can be read without a token.
  form.append('file', new Blob([content], { type }), '一份 计划.pdf');
  const answer = await fetch(`${origin}/micro/upload`, { method: 'POST', body: form, headers });
  return (await answer.json()) as { url?: string; error?: string };
}

it('serves an uploaded picture at the returned address', async () => {
  const { url } = await upload('picture', 'image/jpeg');
  const answer = await fetch(url!);
  expect(answer.headers.get('content-type')).toBe('image/jpeg');
  expect(await answer.text()).toBe('picture');
});

it('shows a document only to a member', async () => {
  const { url } = await upload('plan', 'application/pdf');
  expect((await fetch(url!)).status).toBe(404);
  expect(await (await fetch(`${url}?private_token=${token}`)).text()).toBe('plan');
});

it('refuses uploads by guests, and files that could run as part of the page', async () => {
  // The service checks for a member before it looks at the type, so even an accepted type gets the
  // sign-in message.
  expect((await upload('picture', 'image/jpeg', {})).error).toBe('请先登录');
  expect((await upload('<script>', 'text/html')).error).toBe('不支持这种文件');
});

it('takes a file into the storage only from the member who has announced it', async () => {
  const ask = async (path: string, headers: HeadersInit, body?: object) => {
    const method = body ? 'POST' : 'GET';
    const type = { 'content-type': 'application/json' };
    // Without a body, the spread adds no content type and `JSON.stringify(undefined)` stays
    // undefined, which a GET request needs.
    const init = { method, headers: { ...headers, ...(body && type) }, body: JSON.stringify(body) };
    return (await fetch(`${origin}/micro${path}`, init)).json();
  };
  const other = { authorization: `Bearer ${service.world.signIn(service.world.members[1]!)}` };
  // The size matches the 7 bytes of 'picture', which `put` sends.
  const file = { request_id: 'a', name: 'image.png', size: 7, sha256: '0', content_type: 'image/png' };
  const { upload: ticket } = (await ask(
    '/conversation_attachments/prepare',
    { authorization: `Bearer ${token}` },
    { ...file, scope: 'assistant_main' },
  )) as { upload: UploadTicket };
  const { data: foreign } = (await ask('/aliyun/get_sts', other)) as { data: UploadTicket['credentials'] };
  const put = async (security = '') => {
    const headers = { 'content-type': 'image/png', 'x-oss-security-token': security };
    const address = `${origin}/${ticket.bucket}/${ticket.key}`;
    return (await fetch(address, { method: 'PUT', headers, body: 'picture' })).status;
  };
  // The three attempts differ only in their security token. The refused ones come first, so the
  // last also shows that they haven't spoiled the ticket.
  expect(await put()).toBe(403);
  expect(await put(foreign.security_token)).toBe(403);
  expect(await put(ticket.credentials.security_token)).toBe(200);
});
