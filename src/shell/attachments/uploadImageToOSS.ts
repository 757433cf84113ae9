import axios from 'axios';
import { AliyunOSSModule, bucketAddress } from '../../platform/AliyunOSSModule';
import { storage } from '../../platform/storage';
import { settings } from '../../settings';

interface Credentials {
  access_key_id: string;
  access_key_secret: string;
  security_token: string;
}

/** Puts a picture where everybody can see it, for the customer service, and answers its address. */
export async function uploadImageToOSS(uri: string): Promise<string> {
  const { endpoint, publicBucket } = settings.storage;
  const { user_token: token, user_number: number } = await storage.multiGet(['user_token', 'user_number']);
  const headers = { Authorization: `Bearer ${token}` };
  const answer = await axios.get<{ data?: Credentials }>(`${settings.restApi}/micro/aliyun/get_sts`, {
    headers,
  });
  const given = answer.data.data;
  if (!given) throw new Error('图片上传失败，请重试');
  await AliyunOSSModule.setupWithSTS(
    given.access_key_id,
    given.access_key_secret,
    given.security_token,
    endpoint,
  );
  const name = `${Date.now()}_${Math.floor(Math.random() * 10_000)}.jpg`;
  const key = `user_uploads/public/${number ?? 'anonymous'}/${name}`;
  await AliyunOSSModule.uploadFile(publicBucket, key, uri, 'image/jpeg');
  return `${bucketAddress(endpoint, publicBucket)}/${encodeURIComponent(key)}`;
}
