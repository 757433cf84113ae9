/*
 * Turns a local file into a checked draft, brings it to the storage, and downloads files again
 * with checks of its own. An upload first registers the file, and the answer decides the way: done
 * already, wait, straight to the storage, or through the service. The helpers `put`, `poll` and
 * `relay` are nested in `send` because they share the draft's data and the expected row. Rows from
 * the service are compared with what was sent before they are used.
 */
import { AliyunOSSModule } from '../../platform/AliyunOSSModule';
import { AttachmentFileModule } from '../../platform/AttachmentFileModule';
import { settings } from '../../settings';
import type { AttachmentRow, UploadTicket } from '../../store/records/attachment';
import { ask } from '../ask';
import { createClientUuid } from '../clientUuid';
import { member } from '../member';
import { authorisation } from '../ownHosts';
import { isSafeAddress, originalUrl } from './addresses';
import {
  extensionOf,
  HEAD_BYTES,
  isFinished,
  isReady,
  isSafeName,
  isValidTicket,
  MAX_ATTACHMENT_BYTES,
  MIME_BY_EXTENSION,
  photoMime,
  photoTypeOf,
  recoverableComplete,
  relayAllowed,
  validRow,
} from './attachmentRules';

const PATH = '/micro/conversation_attachments';
const TIMEOUT = 12_000;
/**
 * Lower case only, because checksums are compared as plain text.
 */
const SHA256 = /^[0-9a-f]{64}$/;
/**
 * Four questions with three pauses between them, so the pauses add 1.5 seconds to the time the
 * answers take.
 */
const POLLS = 4;
const PAUSE = 500;

/** A file on this device that has been checked and can be uploaded. */
export interface AttachmentDraft {
  /**
   * Made once per draft and sent with the registration, the confirmation and the upload through
   * the service. Trying the same draft again therefore repeats the same id.
   */
  requestId: string;
  uri: string;
  name: string;
  extension: string;
  mime: string;
  size: number;
  sha256: string;
  /** Set after the upload, so that the file isn't sent twice. */
  uploaded?: AttachmentRow;
}

/** A downloaded file that has been checked. */
export interface DownloadedFile {
  uri: string;
  name: string;
  mime: string;
}

/**
 * The conversation for the attachment: with a member or in a circle. Without either, it is the one with the
 * assistant.
 */
export interface AttachmentTarget {
  recipientNumber?: string;
  circleId?: number;
}

/**
 * Everything is optional because the answer is unchecked at this point. `validRow` and
 * `isValidTicket` decide whether it can be used.
 */
interface Reply {
  error?: string;
  attachment?: AttachmentRow;
  upload_mode?: string;
  upload?: UploadTicket | null;
}

/** Uploads and downloads attachments. Errors have messages for the member. */
export const attachmentService = { createDraft, upload, download, downloadChatImage };

/**
 * `ask` never rejects, so callers must look at `ok` themselves.
 */
const tell = (method: 'GET' | 'POST', path: string, data?: object) =>
  ask<Reply>(method, path, { data, timeout: TIMEOUT });

const inLimits = (size: number) => size > 0 && size <= MAX_ATTACHMENT_BYTES;

const typeOf = async (uri: string) => photoTypeOf(await AttachmentFileModule.readHeadBytes(uri, HEAD_BYTES));

/** Photos are recognised by their content, documents by their extension. */
async function createDraft(uri: string, isPhoto = true): Promise<AttachmentDraft> {
  const { size, name: given } = await AttachmentFileModule.stat(uri);
  // Comes before the content is read, so that a file that is too large is never hashed.
  if (!inLimits(size)) throw new Error('附件需大于 0 字节且不超过 20 MB');
  const extension = isPhoto ? await typeOf(uri) : extensionOf(given ?? '');
  const mime = MIME_BY_EXTENSION[extension ?? ''];
  if (!extension || !mime) throw new Error(isPhoto ? '请选择支持的图片格式' : '不支持此附件格式');
  // A photo loses its own name. The new one matches its content, which matters because `download`
  // refuses a file whose extension and type disagree.
  const name = isPhoto ? `image.${extension}` : given;
  if (!isSafeName(name)) throw new Error('附件文件名不可用');
  const sha256 = await AttachmentFileModule.sha256(uri);
  if (!SHA256.test(sha256)) throw new Error('附件读取失败，请重新选择');
  return { requestId: createClientUuid(), uri, name, extension, mime, size, sha256 };
}

/**
 * A recipient takes precedence over a circle. `folder` is only for checking the answer, the other
 * fields are sent to the service.
 */
const scopeOf = ({ recipientNumber, circleId }: AttachmentTarget) => {
  if (recipientNumber) {
    return {
      folder: `private-chat/${recipientNumber}`,
      scope: 'private_chat',
      recipient_number: recipientNumber,
    };
  }
  return circleId
    ? { folder: `assistant/circles/${circleId}`, scope: 'assistant_circle', circle_id: circleId }
    : { folder: 'assistant/main', scope: 'assistant_main' };
};

/** Uploads the file directly to the storage or, if that fails, through the service. */
async function upload(draft: AttachmentDraft, target: AttachmentTarget = {}): Promise<AttachmentRow> {
  // Only a success is kept, so a failed draft can be tried again. Once it is set, later calls
  // return the same row, whatever their target.
  draft.uploaded ??= await send(draft, target);
  return draft.uploaded;
}

async function send(draft: AttachmentDraft, target: AttachmentTarget) {
  // Read before the first wait, so that the folder and the staging key belong to the same member
  // even if another one signs in meanwhile.
  const { token, id, number } = member;
  if (!token) throw new Error('请先登录后再发送附件');
  if (!number) throw new Error('请重新登录后再发送附件');

  const { requestId, uri, name, mime, size, sha256 } = draft;
  const { folder, ...scope } = scopeOf(target);
  const identity = { name, size, sha256, content_type: mime };
  // For member 7 writing to member 8, a picture must be in "users/7/private-chat/8/" and end with
  // ".bin". A PDF keeps ".pdf".
  const expected = {
    ...identity,
    folder: `users/${number}/${folder}/`,
    ending: mime.startsWith('image/') ? '.bin' : `.${draft.extension}`,
  };
  const request = { request_id: requestId };

  // Last check on every successful way. Only chats with a member need a thumbnail.
  function finished(row: AttachmentRow | undefined): AttachmentRow {
    if (!row || !isFinished(row, target.recipientNumber !== undefined))
      throw new Error('附件尚未就绪，请重试');
    return row;
  }

  const prepared = await tell('POST', `${PATH}/prepare`, { ...request, ...identity, ...scope });
  if (!prepared.ok) {
    throw new Error(
      prepared.body?.error === 'attachment_verifying' ? '附件正在确认，请稍后重试' : '无法登记附件，请重试',
    );
  }
  const row = validRow(prepared.body?.attachment, expected);
  if (!row) throw new Error('附件响应校验失败');
  const { upload_mode: mode, upload: ticket } = prepared.body ?? {};
  // The service already has this file, so nothing is uploaded.
  if (isReady(row) && mode === 'ready') return finished(row);
  if (row.status === 'verifying') return poll(row);
  // Applies to both ways of uploading: the row must be waiting for a file, or have failed in a way
  // that another upload can mend.
  if (!relayAllowed(row)) throw new Error('附件无法上传，请重新选择');
  if (mode === 'multipart' && !ticket) return relay(row);
  if (mode !== 'sts' || !ticket) throw new Error('附件上传票据无效');
  return put(row, ticket);

  /**
   * Uploads the file directly to the storage. After any failure, the service is asked whether it has the file.
   */
  async function put(row: AttachmentRow, ticket: UploadTicket): Promise<AttachmentRow> {
    // Leaves only the id: "users/7/private-chat/8/<id>.bin" becomes "<id>".
    const objectId = row.key.replace(/^.*\/|\.\w+$/g, '');
    // The staging key is worked out here and not taken from the ticket, so that the ticket can be
    // compared with it. It uses the member's id, while the final folder uses the number.
    const place = await AttachmentFileModule.sha256Text(`user:${id}`);
    const key = `assistant-attachments/v2/staging/${place}/${objectId}.${draft.extension}`;
    if (!isValidTicket(ticket, { key, mime })) throw new Error('附件上传票据校验失败');
    const { access_key_id, access_key_secret, security_token } = ticket.credentials;
    // A rejection becomes status 0 and is then treated like a refusal by the storage.
    const { status } = await AliyunOSSModule.stsPutObject({
      endpoint: ticket.endpoint,
      bucket: ticket.bucket,
      key,
      uri,
      contentType: mime,
      accessKeyId: access_key_id,
      accessKeySecret: access_key_secret,
      securityToken: security_token,
    }).catch(() => ({ status: 0 }));
    if (status < 200 || status > 299) return poll(row);
    const answer = await tell('POST', `${PATH}/${row.id}/complete`, request);
    // Passing the earlier row makes sure that the confirmation has the same id and key.
    if (answer.ok) return finished(validRow(answer.body?.attachment, expected, row));
    if (recoverableComplete(answer.status, answer.body?.error)) return poll(row);
    throw new Error('附件确认失败，请重试');
  }

  /** Asks the service repeatedly until it has checked the file, or wants it to be uploaded again. */
  async function poll(row: AttachmentRow): Promise<AttachmentRow> {
    for (let turn = 0; turn < POLLS; turn++) {
      // The first question is asked at once, a pause only comes before the others.
      if (turn > 0) await new Promise<void>((done) => setTimeout(done, PAUSE));
      const answer = await tell('GET', `${PATH}/${row.id}`);
      if (!answer.ok) throw new Error('无法确认附件状态，请重试');
      const now = validRow(answer.body?.attachment, expected, row);
      if (!now) throw new Error('附件响应校验失败');
      if (isReady(now)) return finished(now);
      // `relay` never returns to polling, so the two can't call each other endlessly.
      if (relayAllowed(now)) return relay(now);
      // Any other state won't change by waiting. It ends with the same message as running out of
      // turns.
      if (now.status !== 'verifying') break;
    }
    throw new Error('附件尚未就绪，请稍后重试');
  }

  async function relay(row: AttachmentRow): Promise<AttachmentRow> {
    // The upload module doesn't go through `ask`, so the full address and the token have to be put
    // together here. The file name is percent-encoded, which keeps names with Chinese characters
    // in plain ASCII.
    const url = `${settings.restApi}${PATH}/${row.id}/upload`;
    const answer = await AliyunOSSModule.relayUpload({
      url,
      uri,
      headers: { ...authorisation(url) },
      fieldName: 'file',
      filename: encodeURIComponent(name),
      contentType: mime,
      textField: request,
    });
    // Without a status, the message shows the error instead, cut to 80 characters.
    const { status = 0, error = 'native_failed' } = answer;
    if (status < 200 || status > 299)
      throw new Error(`附件代传未完成（${status || error.slice(0, 80)}），请重试`);
    return finished(validRow(rowIn(answer.body), expected, row));
  }
}

/**
 * An empty body or one that isn't JSON gives no row, which `finished` then reports as not ready.
 */
function rowIn(body = ''): AttachmentRow | undefined {
  try {
    return JSON.parse(body)?.attachment;
  } catch {
    return undefined;
  }
}

/** Downloads an attachment of the assistant and verifies its checksum. */
async function download(id: number): Promise<DownloadedFile> {
  if (!Number.isSafeInteger(id) || id < 1) throw new Error('附件不可用');
  const { ok, body } = await tell('GET', `/micro/ai_assistant/attachments/${id}`);
  const row = ok ? body?.attachment : undefined;
  // A missing row already fails the comparison of ids, so the later conditions can rely on it.
  if (row?.id !== id || !isReady(row) || !inLimits(row.size) || !SHA256.test(row.sha256)) {
    throw new Error('附件不可用或已无查看权限');
  }
  const { name, content_type: mime, size, sha256 } = row;
  // An unknown extension gives `undefined`, which equals no type, so such files are refused too.
  if (MIME_BY_EXTENSION[extensionOf(name)] !== mime) throw new Error('不支持预览此附件');
  const url = originalUrl(row.download_url ?? row.url, row.key);
  if (!url) throw new Error('附件地址无效');
  const file = await AttachmentFileModule.download(url, {}, name);
  // The size is compared first, which spares hashing a file that is cut short.
  if (file.size !== size || (await AttachmentFileModule.sha256(file.uri)) !== sha256) {
    throw new Error('附件下载或完整性校验失败，请重试');
  }
  return { uri: file.uri, name, mime };
}

/** Downloads a picture from a chat. Its address may belong to any host, so no token is sent. */
async function downloadChatImage(url: string): Promise<DownloadedFile> {
  if (!isSafeAddress(url)) throw new Error('图片不可用');
  const { uri, size } = await AttachmentFileModule.download(url, {}, '');
  if (!inLimits(size)) throw new Error('图片下载失败');
  // The address says nothing reliable about the type, so both the name and the type come from the
  // content.
  const type = await typeOf(uri);
  if (!type) throw new Error('图片格式无法识别');
  return { uri, name: `私信图片.${type}`, mime: photoMime(type) };
}
