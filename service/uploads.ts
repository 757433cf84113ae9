import { randomBytes } from 'node:crypto';
import { createWriteStream } from 'node:fs';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import staticFiles from '@fastify/static';
import type { FastifyRequest } from 'fastify';
import { mayOpen } from './projects/plans';
import { originOf, type Query, Refusal } from './route';
import type { Service } from './server';
import type { World } from './world';

/** Other types are refused, because the files are served from the app's own origin. */
const ENDINGS: Record<string, string> = {
  'image/jpeg': '.jpg',
  'image/png': '.png',
  'video/mp4': '.mp4',
  'application/pdf': '.pdf',
};

const makeNames = () => new Map<string, string>();

/** Decodes a file name, which may be escaped or not. */
function readable(name = '') {
  try {
    return decodeURIComponent(name);
  } catch {
    return name;
  }
}

/** Returns the name that a file had on the member's device, if the app sent it. */
export const nameOfUpload = (world: World, address = '') =>
  world.table(makeNames).get(address.split('/').pop() ?? '') ?? '';

/** Stores uploaded files until the service ends, and serves them along with the sample's business plans. */
export async function uploads({ http, world, memberOf }: Service) {
  const folder = await mkdtemp(join(tmpdir(), 'kinmora-uploads-'));
  http.addHook('onClose', () => rm(folder, { recursive: true, force: true }));

  http.post('/micro/upload', async (request) => {
    if (!memberOf(request)) throw new Refusal(401, { error: '请先登录' });
    const part = await request.file();
    if (!part) throw new Refusal(400, { error: '没有收到文件' });
    const ending = ENDINGS[part.mimetype];
    if (!ending) throw new Refusal(415, { error: '不支持这种文件' });
    const name = randomBytes(12).toString('hex') + ending;
    await pipeline(part.file, createWriteStream(join(folder, name)));
    if (part.file.truncated) {
      await rm(join(folder, name));
      throw new Refusal(413, { error: '文件太大了' });
    }
    world.table(makeNames).set(name, readable(part.filename));
    return { url: `${originOf(request)}/uploads/${name}` };
  });

  /** Only members can read documents. The address contains the reader's token. */
  function mayRead(path: string, request: FastifyRequest): boolean {
    if (!/\.pdf$/i.test(path)) return true;
    const reader = world.tokens.get(String((request.query as Query).private_token));
    return reader !== undefined && mayOpen(world, reader, path);
  }
  const files = { '/uploads/': folder, '/plans/': join(__dirname, 'plans') };
  for (const [prefix, root] of Object.entries(files)) {
    await http.register(staticFiles, {
      root,
      prefix,
      decorateReply: false,
      maxAge: '30d',
      allowedPath: (path, _root, request) => mayRead(path, request as FastifyRequest),
    });
  }
}
