/*
 * Shows the stored chats in a list, opens one when it is pressed and deletes one after a
 * confirmation. useConversations supplies the chats, and the rows are derived from them. A
 * confirmed deletion goes to removeConversation, which changes the store, and the shorter list
 * comes back through the same hook.
 */
import { useMemo } from 'react';
import noConversation from '../image/eMessage_empty_holder.png';
import { alert } from '../platform/dialogs';
import type { Navigation } from '../shell/navigation';
import type { KMChatConversation } from '../store/records/message';
import { RefreshList, type RefreshListProps } from '../ui/lists/RefreshList';
import { ConversationItem } from './ConversationItem';
import { removeConversation, useConversations } from './conversations';
import { timeAgo } from './timeAgo';

interface ConversationListProps
  extends Pick<
    RefreshListProps<unknown>,
    'ListHeaderComponent' | 'onScroll' | 'contentContainerStyle' | 'emptyContainerHeight'
  > {
  navigation: Navigation;
}

/** The member's chats on this device. */
export function ConversationList({ navigation, ...list }: ConversationListProps) {
  const { conversations, loaded } = useConversations(navigation);
  // Gives each row an `id`, copied from `conversationId`. The memo keeps the same row objects
  // until the store delivers another array, so a render for another reason doesn't create new
  // ones.
  const rows = useMemo(
    () => conversations.map((one) => ({ ...one, id: one.conversationId })),
    [conversations],
  );

  // The contact's id is passed twice, as `contactId` and as the receiver's id.
  const open = ({ conversationId, contactId, contactAvatar, contactNickName }: KMChatConversation) =>
    navigation.navigate('Chat', {
      conversationId,
      contactId,
      receiverInfo: {
        receiverAvatar: contactAvatar,
        receiverNickName: contactNickName,
        receiverId: contactId,
      },
    });

  // Only the second button deletes; the first has no handler, so the chat stays.
  const remove = ({ conversationId }: KMChatConversation) =>
    alert(
      '',
      '确定要删除此对话？',
      [
        { text: '取消', style: 'cancel' },
        { text: '删除', style: 'destructive', onPress: () => removeConversation(conversationId) },
      ],
      { cancelable: false },
    );

  return (
    <RefreshList
      {...list}
      data={rows}
      loaded={loaded}
      noMore
      showHeaderWhenNoData
      emptyImage={noConversation}
      renderItem={({ item }) => (
        <ConversationItem
          name={item.contactNickName}
          avatar={item.contactAvatar}
          snippet={item.latestMessageSnippet}
          time={timeAgo(item.latestMessageTimestamp)}
          unread={item.unreadMessagesCount}
          onPress={() => open(item)}
          onDelete={() => remove(item)}
        />
      )}
    />
  );
}
