/*
 * Sends a local file either straight to the object storage with a signed PUT, or as a multipart
 * form to a service address. `uploadFile` takes its credentials from the shared `client`, so
 * `setupWithSTS` must run first, while `stsPutObject` gets them with each call. Both meet in
 * `put`, which signs the request and passes the file to `putFile`. `relayUpload` uses none of
 * these credentials and reports failures in its answer.
 */
import { hmac } from '@noble/hashes/hmac.js';
import { sha1 } from '@noble/hashes/legacy.js';
import { utf8ToBytes } from '@noble/hashes/utils.js';
import axios from 'axios';
import { bucketAddress } from './bucketAddress';
import { transfer } from './exchange';
import { appendFile } from './filePart';
import { putFile } from './files';
import { handOver } from './handOver';

interface Credentials {
  accessKeyId: string;
  accessKeySecret: string;
  securityToken: string;
}

interface StoredObject {
  /** Address of the storage's API, without the bucket. */
  endpoint: string;
  bucket: string;
  key: string;
  /** Local address of the file. */
  uri: string;
  contentType: string;
}

export interface RelayRequest {
  url: string;
  uri: string;
  headers: Record<string, string>;
  fieldName: string;
  filename: string;
  contentType: string;
  /** Sent as additional text parts of the form. */
  textField: Record<string, string>;
}

export interface RelayAnswer {
  /** Undefined if no answer came. */
  status?: number;
  body?: string;
  error?: string;
}

/** The credentials for `uploadFile`, until the next `setupWithSTS`. */
let client: (Credentials & { endpoint: string }) | undefined;

/** Uploads files to the object storage, or to the service, which stores them there. */
export const AliyunOSSModule = handOver('AliyunOSSModule', {
  async setupWithSTS(accessKeyId: string, accessKeySecret: string, securityToken: string, endpoint: string) {
    // Replaces the whole object, so an upload that has already begun keeps the credentials it
    // copied.
    client = { accessKeyId, accessKeySecret, securityToken, endpoint };
    return { success: true };
  },

  async uploadFile(bucket: string, key: string, uri: string, contentType: string) {
    if (!client) throw new Error('上传服务还没有准备好');
    const status = await put({ ...client, bucket, key, uri, contentType });
    // `put` only reports the status, so a refusal such as 403 becomes an error here.
    // `stsPutObject` returns the same 403 to its caller, who has to check it.
    if (status < 200 || status > 299) throw new Error('图片上传失败，请稍后重试');
    return { status };
  },

  stsPutObject: async (object: StoredObject & Credentials) => ({ status: await put(object) }),

  async relayUpload(request: RelayRequest): Promise<RelayAnswer> {
    const form = new FormData();
    for (const [name, text] of Object.entries(request.textField)) form.append(name, text);
    try {
      // Inside the `try`, so a file that can't be added to the form gives an `error` answer too,
      // just like a failed request.
      await appendFile(form, request.fieldName, request.uri, request.contentType, request.filename);
      const { url, headers } = request;
      const answer = await transfer(axios, {
        method: 'POST',
        url,
        headers,
        data: form,
        responseType: 'text',
      });
      return { status: answer.status, body: String(answer.data) };
    } catch (error) {
      return { error: (error as Error).message };
    }
  },
});

function put(object: StoredObject & Credentials): Promise<number> {
  const date = new Date().toUTCString();
  const { bucket, key, contentType, securityToken } = object;
  // The storage builds the same text from the request it receives and compares signatures. Order,
  // line breaks and values must therefore agree with the headers below, which is why `date` is
  // computed once and used for both.
  const signed = [
    'PUT',
    '',
    contentType,
    date,
    `x-oss-date:${date}`,
    `x-oss-security-token:${securityToken}`,
    `/${bucket}/${key}`,
  ].join('\n');
  // HMAC-SHA1 gives 20 bytes. `btoa` below needs one character for each byte, and turns them into
  // 28 characters of Base64.
  const signature = hmac(sha1, utf8ToBytes(object.accessKeySecret), utf8ToBytes(signed));
  return putFile(object.uri, addressOf(object), {
    Authorization: `OSS ${object.accessKeyId}:${btoa(String.fromCharCode(...signature))}`,
    'Content-Type': contentType,
    // Browsers don't let a script set `Date`, so the time is sent in this header.
    'x-oss-date': date,
    'x-oss-security-token': securityToken,
  });
}

/**
 * Encodes each part of the key separately so that its slashes stay: `a b/c.png` becomes
 * `a%20b/c.png`. The signature uses the key without this encoding.
 */
const addressOf = ({ endpoint, bucket, key }: StoredObject) =>
  [bucketAddress(endpoint, bucket), ...key.split('/').map(encodeURIComponent)].join('/');
