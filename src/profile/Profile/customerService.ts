import { clipboard } from '../../platform/clipboard';
import { alert } from '../../platform/dialogs';
import { wechat } from '../../platform/wechat';
import type { ProfileRecord } from '../../store/records/profile';

/** Opens the customer service's chat in WeChat, or copies its WeChat id if there is no chat. */
export function askCustomerService({
  wx_customer_service: chat,
  kefu = '',
}: Partial<Pick<ProfileRecord, 'wx_customer_service' | 'kefu'>>) {
  const later = { text: '暂时不用', style: 'cancel' } as const;
  if (chat) {
    const open = () => void wechat.openCustomerServiceChat(chat).then(console.log, console.warn);
    return alert(null, '即将转入我们在微信的客服界面~', [later, { text: '转入微信客服', onPress: open }]);
  }
  clipboard.set(kefu);
  alert(null, `已将客服微信(${kefu})复制到粘贴板，打开微信后可直接复制到“搜索框”搜索添加哦！`, [
    later,
    { text: '打开微信', onPress: wechat.open },
  ]);
}
