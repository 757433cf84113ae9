/*
 * Registers the HTTP routes through which members announce, upload, verify and read files, keeping
 * contents and announcements in memory. Prepare checks the size and type and answers with a
 * staging key and credentials; a PUT then stores the bytes, and complete compares them with the
 * announcement and files them under their final key. The upload route does the last two steps in
 * one request. The routes share three maps: contents by URL path, announcements by id, and members
 * by storage token, so a PUT works only after a token was issued.
 */
import { createHash, randomUUID } from 'node:crypto';
import type { FastifyRequest } from 'fastify';
import type { AttachmentRow, UploadTicket } from '../src/store/records/attachment';
import { notFound, originOf, Refusal } from './route';
import type { Service } from './server';
import { choice, digits, form, line, number, optional } from './shapes';
import type { Member, World } from './world';

const PATH = '/micro/conversation_attachments';
const STAGING = 'kinmora-staging';
const PUBLIC = 'kinmora';
/** The app refuses larger files. */
const MOST = 20 * 1024 * 1024;

/** Other types are refused, because the files are served from the app's own origin. */
const PICTURE = /^image\/(jpeg|png|gif|webp|bmp|heic|heif)$/;
const OFFICE =
  'vnd\\.openxmlformats-officedocument\\.(wordprocessingml\\.document|presentationml\\.presentation)';
/**
 * Both alternatives carry their own anchors, because the picture pattern's source already includes
 * `^` and `$`.
 */
const FILE = new RegExp(`${PICTURE.source}|^application/(pdf|msword|${OFFICE})$`);

/**
 * Joins the row that clients receive with what the service needs for its checks: the owner, the
 * staging key that an upload must use, and the request id that identifies a repeated announcement.
 */
interface Registered {
  row: AttachmentRow;
  owner: Member;
  staging: string;
  request: string;
}

/** Files that members have announced or uploaded, by id. */
export const registered = (world: World) => world.table(makeRegister);
function makeRegister(_world: World) {
  return new Map<number, Registered>();
}

/** A file that a member announces before it is uploaded. */
interface Announced {
  request_id: string;
  name: string;
  size: number;
  sha256: string;
  content_type: string;
  scope: 'private_chat' | 'assistant_circle' | 'assistant_main';
  recipient_number?: string;
  circle_id?: number;
}

const announcement = form<Announced>({
  request_id: line,
  name: line,
  size: number,
  sha256: line,
  content_type: line,
  scope: choice('private_chat', 'assistant_circle', 'assistant_main'),
  recipient_number: optional(digits),
  circle_id: optional(number),
});

/** Returns the storage folder for a file, according to its purpose. */
function folderOf({ number }: Member, { scope, recipient_number, circle_id }: Announced) {
  // All three paths are built, but only the one for the scope is used. A private chat from number
  // 100 to 200 gives `users/100/private-chat/200`.
  const places = {
    private_chat: `private-chat/${recipient_number}`,
    assistant_circle: `assistant/circles/${circle_id}`,
    assistant_main: 'assistant/main',
  };
  return `users/${number}/${places[scope]}`;
}

/**
 * The result is lowercase hex, and an announced hash must have the same form to match.
 */
const sha256 = (content: Buffer | string) => createHash('sha256').update(content).digest('hex');

/**
 * The object storage and the register of files that members send each other. Both are lost when the service
 * ends.
 */
export async function attachments({ http, world, memberOf }: Service) {
  const files = new Map<string, { content: Buffer; type: string }>();
  const register = registered(world);
  /** The member who belongs to each token for the storage. */
  const uploaders = new Map<string, Member>();

  function credentials(member: Member) {
    // Each call adds a token and leaves earlier ones in place, so a second ticket doesn't break an
    // upload that uses the first.
    const security_token = randomUUID();
    uploaders.set(security_token, member);
    return {
      access_key_id: 'sample',
      access_key_secret: randomUUID(),
      security_token,
      // The app compares this with its own clock and accepts at most 16 minutes. Half of that suits most phones.
      expiration: new Date(Date.now() + 8 * 60_000).toISOString(),
    };
  }

  /** Members can upload the files that they have announced, and new ones to their own public folder. */
  function mayStore(member: Member | undefined, path: string): boolean {
    if (!member) return false;
    const own = `/${PUBLIC}/user_uploads/public/${member.number}/`;
    // A path in the public folder can't be replaced once it holds a file. Staging paths can, so a
    // failed upload can be repeated.
    if (path.startsWith(own)) return !files.has(path);
    return [...register.values()].some(
      ({ owner, staging }) => owner === member && path === `/${STAGING}/${staging}`,
    );
  }

  function owner(request: FastifyRequest): Member {
    const member = memberOf(request);
    if (!member) throw new Refusal(401, { error: '请先登录' });
    return member;
  }

  function find(request: FastifyRequest) {
    const found = register.get(Number((request.params as { id: string }).id));
    // An unknown id and another member's file give the same 404. Without a signed-in member,
    // `owner` throws its 401 first.
    if (found?.owner !== owner(request)) throw notFound('附件');
    return found;
  }

  /** Marks an announced file as uploaded if the stored content is the announced one. */
  function settle({ row }: { row: AttachmentRow }, content: Buffer | undefined) {
    if (!content) throw new Refusal(404, { error: 'attachment_staging_missing' });
    // Comparing the length first avoids hashing content of the wrong size. Nothing changes until
    // both checks pass, so a rejected file keeps its status and can be sent again.
    if (content.length !== row.size || sha256(content) !== row.sha256) {
      throw new Refusal(422, { error: 'attachment_verification_failed' });
    }
    const file = { content, type: row.content_type };
    files.set(`/${row.key}`, file);
    // The full picture also serves as its thumbnail. The map is keyed by path, so the origin is
    // cut off.
    if (row.thumbnail_url) files.set(new URL(row.thumbnail_url).pathname, file);
    row.status = 'ready';
    return { attachment: row };
  }

  http.post<{ Body: Announced }>(
    `${PATH}/prepare`,
    { schema: { body: announcement.schema } },
    async (request) => {
      const member = owner(request);
      const { body } = request;
      if (body.size > MOST) throw new Refusal(413, { error: 'attachment_size' });
      if (!FILE.test(body.content_type)) throw new Refusal(415, { error: 'attachment_type' });
      // A client that repeats its request id gets the row of its first announcement, with the same
      // id and key, instead of a second file.
      const before = [...register.values()].find(
        (one) => one.request === body.request_id && one.owner === member,
      );
      const id = before?.row.id ?? world.newId();
      const object = randomUUID();
      const folder = folderOf(member, body);
      const origin = originOf(request);
      const isPicture = PICTURE.test(body.content_type);
      // Pictures end in `.bin`; other files keep their extension in lower case, so `Plan.PDF` ends
      // in `.pdf`.
      const file = `${object}.${isPicture ? 'bin' : body.name.split('.').pop()!.toLowerCase()}`;
      const row: AttachmentRow = before?.row ?? {
        id,
        key: `${folder}/${file}`,
        sha256: body.sha256,
        size: body.size,
        name: body.name,
        content_type: body.content_type,
        status: 'awaiting_upload',
        url: `${origin}/${folder}/${file}`,
        ...(isPicture && { thumbnail_url: `${origin}/${folder}/thumbnails/${object}.jpg` }),
      };
      // Verified content is already in place, so a repeated announcement gets no upload ticket.
      if (row.status === 'ready') return { attachment: row, upload_mode: 'ready' };
      const place = sha256(`user:${member.id}`);
      // Taken from the row's key, because `object` is new on each call.
      // `users/100/assistant/main/abc.pdf` gives `abc`, which keeps the staging key the same for a
      // repeated announcement.
      const name = row.key.replace(/^.*\/|\.\w+$/g, '');
      const staging = `assistant-attachments/v2/staging/${place}/${name}.${row.name.split('.').pop()!.toLowerCase()}`;
      register.set(id, { row, owner: member, staging, request: body.request_id });
      const upload: UploadTicket = {
        endpoint: origin,
        bucket: STAGING,
        key: staging,
        credentials: credentials(member),
        headers: { 'Content-Type': row.content_type, 'x-oss-object-acl': 'private' },
      };
      return { attachment: row, upload_mode: 'sts', upload };
    },
  );
  http.get(`${PATH}/:id`, async (request) => ({ attachment: find(request).row }));
  http.post(`${PATH}/:id/complete`, async (request) => {
    const found = find(request);
    return settle(found, files.get(`/${STAGING}/${found.staging}`)?.content);
  });
  http.post(`${PATH}/:id/upload`, async (request) => {
    const found = find(request);
    // Without a file in the request, `settle` receives undefined and answers 404.
    return settle(found, await (await request.file({ limits: { fileSize: MOST } }))?.toBuffer());
  });

  http.get('/micro/aliyun/get_sts', async (request) => ({ data: credentials(owner(request)) }));

  // Storing, checking and reading must all use this form, decoded and without the query, or the
  // keys of `files` won't match.
  const pathOf = (request: FastifyRequest) => decodeURIComponent(request.url.split('?')[0] ?? '');
  // The separate plugin scope keeps the raw body parser away from the routes registered above.
  await http.register(async (storage) => {
    storage.addContentTypeParser(FILE, { parseAs: 'buffer', bodyLimit: MOST }, (_request, content, done) =>
      done(null, content),
    );
    for (const bucket of [STAGING, PUBLIC]) {
      storage.put(`/${bucket}/*`, {
        // Refuses others before their file is read.
        onRequest: async (request) => {
          // A missing header becomes the text `undefined`, which matches no token, so the upload
          // is refused.
          const uploader = uploaders.get(String(request.headers['x-oss-security-token']));
          if (!mayStore(uploader, pathOf(request))) throw new Refusal(403, {});
        },
        handler: async (request) => {
          const type = request.headers['content-type'] ?? '';
          files.set(pathOf(request), { content: request.body as Buffer, type });
          return {};
        },
      });
    }
    // The staging bucket isn't listed, so an announced file becomes readable here only after
    // `settle` has copied it.
    for (const place of [`/${PUBLIC}/*`, '/users/:number/private-chat/*', '/users/:number/assistant/*']) {
      storage.get(place, async (request, reply) => {
        const file = files.get(pathOf(request));
        if (!file) throw notFound('文件');
        // Documents are downloaded, so that a browser never opens them as pages of the app's origin.
        if (!PICTURE.test(file.type)) reply.header('content-disposition', 'attachment');
        // Long caching fits because a stored public path isn't accepted again, and settled content
        // must match the announced hash.
        return reply.type(file.type).header('cache-control', 'private, max-age=31536000').send(file.content);
      });
    }
  });
}
