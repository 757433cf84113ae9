import { useEffect, useState } from 'react';
import { wechat } from '../platform/wechat';

/** Returns whether WeChat is installed. False until this is known. */
export function useWechatInstalled() {
  const [installed, setInstalled] = useState(false);
  useEffect(() => void wechat.isWXAppInstalled().then(setInstalled, console.warn), []);
  return installed;
}
