/*
 * Removes a friend in two steps, first the friendship and then the chat on this device. A failed
 * request stops before the second step, so the chat isn't lost while the friendship lasts.
 */
import { alert } from '../platform/dialogs';
import { KMEMModule } from '../platform/KMEMModule';
import { member } from '../shell/member';
import { send } from '../shell/store';
import { removeFriend } from '../store/actions/connectionActions';
import type { UserRecord } from '../store/records/member';
import { chatIdOf } from '../store/records/message';
import { removeConversation } from './conversations';

/** Asks for confirmation, ends the friendship and, if that succeeds, deletes the chat with this friend. */
export function confirmRemoval(friend: UserRecord, onRemoved?: () => void): void {
  const remove = async () => {
    const { error } = await send(removeFriend(friend.id));
    if (error) return;
    // Called before the chat is deleted, and doesn't wait for it.
    onRemoved?.();
    removeChat(friend.number);
  };
  alert(
    '',
    '确定要删除此好友？确定删除后你们的聊天记录会一同被删除。',
    [
      { text: '取消', style: 'cancel' },
      { text: '删除', style: 'destructive', onPress: remove },
    ],
    { cancelable: false },
  );
}

/**
 * Does nothing if the member has no chat id or the lookup finds no chat with this friend.
 */
function removeChat(number: number) {
  if (!member.chatId) return;
  KMEMModule.findKMChatConversationWithContactIdAndUserId(chatIdOf(number), member.chatId, (chat) => {
    if (chat) removeConversation(chat.conversationId);
  });
}
