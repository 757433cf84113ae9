/*
 * Carries out the action that a social row names: copying its value, opening it as a web page, or
 * leading to the membership or verification page. A row with another action does nothing.
 */
import { clipboard } from '../../platform/clipboard';
import { alert } from '../../platform/dialogs';
import { openURL } from '../../platform/links';
import type { SocialRow } from '../../shell/commonUtils';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { Navigation } from '../../shell/navigation';

/**
 * Copies the account again, because the clipboard may have changed while the dialog stood open. A
 * rejection of either step ends in the same message.
 */
const openWechat = (account: string) =>
  clipboard
    .set(account)
    .then(() => openURL('weixin://'))
    .catch(() => DropDownHolder.showError('', '没能打开微信，请自己打开后粘贴搜索'));

async function copy({ value, follow_action: next }: SocialRow) {
  const account = value ?? '';
  // A falsy result counts as a failed copy, so the offer to open WeChat appears only after a copy
  // that worked.
  if (!(await clipboard.set(account))) return DropDownHolder.showError('', '复制失败，请再试一次');
  if (next !== 'weixin') return DropDownHolder.showSuccess('', '已复制成功');
  alert('', '对方的微信号已复制，打开微信后可以直接在顶部搜索栏粘贴搜索哦~', [
    { text: '暂时不用', style: 'cancel' },
    { text: '打开微信', onPress: () => void openWechat(account) },
  ]);
}

/**
 * Opens or copies a member's account elsewhere, or says what the viewer needs to see it. The server decides
 * which.
 */
export function openAccount(entry: SocialRow, navigation: Navigation): void {
  if (entry.action === 'copy') copy(entry);
  if (entry.action === 'link') navigation.navigate('WebPage', { uri: entry.value });
  if (entry.action === 'vip_page') navigation.navigate('Elite', { version: 'short' });
  if (entry.action === 'verify_page') navigation.navigate('VerificationList');
}
