import { useEffect, useState } from 'react';
import { wechat } from '../platform/wechat';

/** False until WeChat has been found on the device. */
export function useWechatInstalled() {
  const [installed, setInstalled] = useState(false);
  useEffect(() => void wechat.isWXAppInstalled().then(setInstalled, console.warn), []);
  return installed;
}
