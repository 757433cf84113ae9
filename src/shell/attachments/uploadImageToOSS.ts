/*
 * Uploads one picture in three steps whose order matters. It asks the service for storage
 * credentials, sets up the storage module with them, and only then sends the file. Each call
 * fetches its own credentials, so nothing is kept between uploads, and a refusal or an empty
 * answer ends in an error before any file is read.
 */
import { AliyunOSSModule } from '../../platform/AliyunOSSModule';
import { AttachmentFileModule } from '../../platform/AttachmentFileModule';
import { bucketAddress } from '../../platform/bucketAddress';
import { settings } from '../../settings';
import { ask } from '../ask';
import { member } from '../member';
import { HEAD_BYTES, photoTypeOf } from './attachmentRules';

interface Credentials {
  access_key_id: string;
  access_key_secret: string;
  security_token: string;
}

/** Uploads a picture for the customer service to the public bucket, and returns its address. */
export async function uploadImageToOSS(uri: string): Promise<string> {
  const { endpoint, publicBucket } = settings.storage;
  const { ok, body } = await ask<{ data?: Credentials }>('GET', '/micro/aliyun/get_sts');
  const given = body?.data;
  if (!ok || !given) throw new Error('图片上传失败，请重试');
  await AliyunOSSModule.setupWithSTS(
    given.access_key_id,
    given.access_key_secret,
    given.security_token,
    endpoint,
  );
  // The first bytes decide the extension, not the name in `uri`. Unrecognised content gets "jpg".
  const type = photoTypeOf(await AttachmentFileModule.readHeadBytes(uri, HEAD_BYTES)) ?? 'jpg';
  const name = `${Date.now()}_${Math.floor(Math.random() * 10_000)}.${type}`;
  // Without a member number, the picture goes into the folder "anonymous".
  const key = `user_uploads/public/${member.number || 'anonymous'}/${name}`;
  await AliyunOSSModule.uploadFile(publicBucket, key, uri, 'image/jpeg');
  return `${bucketAddress(endpoint, publicBucket)}/${encodeURIComponent(key)}`;
}
