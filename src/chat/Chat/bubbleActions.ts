/*
 * Builds the handlers that a chat's bubbles call for copying, calling, opening links and showing
 * the contact. They close over one talk and one navigation object, and report results through
 * DropDownHolder or ask first with an action sheet.
 */
import { clipboard } from '../../platform/clipboard';
import { actionSheet } from '../../platform/dialogs';
import { openURL } from '../../platform/links';
import { settings } from '../../settings';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { Navigation } from '../../shell/navigation';
import type { ChatActions } from './ChatMessageItem';
import type { Talk } from './talk';

/**
 * Expects `clipboard.set` to resolve to a truthy value on success; otherwise the member is asked
 * to try again.
 */
async function copy(text: string, done: string) {
  if (await clipboard.set(text)) DropDownHolder.showSuccess('', done);
  else DropDownHolder.showError('', '复制失败，请重试');
}

/** The actions of a bubble that don't change the chat. */
export const bubbleActions = ({ contactId, contactNumber }: Talk, navigation: Navigation): ChatActions => ({
  onCopyAcount: (account) => copy(account, '账号复制成功'),
  onMakeCall(account) {
    // Removes other characters, because another member has typed the number.
    openURL(`tel:${account.replace(/[^\d+-]/g, '')}`).catch((error: Error) =>
      DropDownHolder.showError('', error.message),
    );
  },
  onReceiverAvatar() {
    // The customer service chat doesn't lead to a detail page.
    if (contactId === settings.customerService.chatId) return;
    navigation.navigate('HomeDetail', { number: contactNumber });
  },
  onURLS(links) {
    // The cancel option comes after the links: with two links it has index 2, where `links` has no
    // entry, so choosing it opens nothing.
    const sheet = { title: '打开以下链接', options: [...links, '取消'], cancelButtonIndex: links.length };
    actionSheet(sheet, (index) => {
      if (links[index]) navigation.navigate('WebPage', { uri: links[index] });
    });
  },
  onLongPress(text) {
    actionSheet({ title: '更多操作', options: ['复制', '取消'], cancelButtonIndex: 1 }, (index) => {
      if (index === 0) copy(text, '消息复制成功');
    });
  },
  onPlayVoice: () => DropDownHolder.showInfo('', '当前版本不支持语音消息'),
  onLoacation: () => DropDownHolder.showInfo('', '位置消息已下线'),
});
