/*
 * Supplies the handlers and state with which a page follows, befriends, contacts and messages one
 * member. Befriending and contacting first pass the warning for a flagged profile and then the
 * daily limit. A limit that is used up sends no request but sets a state, which stays until
 * closeLimit clears it. Requests resolve with an error field, and success is announced only
 * without an error.
 */
import { useState } from 'react';
import { alert } from '../../platform/dialogs';
import { chatParams, introduceToChat } from '../../shell/chatContact';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { Navigation } from '../../shell/navigation';
import { useSend } from '../../shell/store';
import * as connectionActions from '../../store/actions/connectionActions';
import * as homeActions from '../../store/actions/homeActions';
import type { MemberRecord } from '../../store/records/member';
import { useBusy } from '../../ui/forms/useBusy';

/** The actions that follow, befriend and contact the member of the page, within the daily limits. */
export function useContact(member: MemberRecord, navigation: Navigation) {
  const send = useSend();
  const [following, run] = useBusy();
  /** The daily limit that the member has just reached. */
  const [limit, setLimit] = useState<'contact' | 'friends'>();
  const { id } = member;

  const follow = () =>
    run(async () => {
      // The status before the request chooses both the action and the message, so a followed
      // member is unfollowed and told so.
      const { star_status: followed } = member;
      const { error } = await send(followed ? homeActions.unfollowUser(id) : homeActions.followUser(id));
      if (!error) DropDownHolder.showSuccess('', followed ? '已经成功取消关注' : '已经成功关注');
    });

  function contact() {
    if (member.can_send_intro) navigation.navigate('Contact', { userId: id });
    else setLimit('contact');
  }

  async function befriend() {
    // Checked before introduceToChat, so a member out of requests leaves no trace in the chat.
    if (!member.can_add_friend) return setLimit('friends');
    introduceToChat(member);
    // With 'pending' a request is already waiting, so the press accepts it instead of sending
    // another.
    if (member.friend_status !== 'pending') {
      const { error } = await send(homeActions.addFriendRequest(id));
      if (!error) DropDownHolder.showSuccess('', '好友请求已经发送');
      return;
    }
    const { error } = await send(homeActions.accpetNewFriend(id));
    if (error) return;
    // Both follow only an acceptance that succeeded. Neither is awaited, so the success message
    // doesn't wait for the unread count.
    send(connectionActions.accpetLocalFriend(id));
    send(connectionActions.fetchUnreadMessageCount());
    DropDownHolder.showSuccess('', '已经成功添加成为好友');
  }

  /** Asks for confirmation before contacting a member whose profile was flagged. */
  const warned = (warning: string, next: () => void) => () => {
    if (!member.admin_flagged) return next();
    alert('', warning, [
      { text: '取消', style: 'cancel' },
      { text: '确认', onPress: next },
    ]);
  };

  return {
    following,
    limit,
    closeLimit: () => setLimit(undefined),
    onFollow: follow,
    onContact: warned('友情提示：系统在该用户的信息里发现了敏感词汇，在联系对方时请保持谨慎', contact),
    onAddFriend: warned(
      '友情提示：系统在该用户的个人资料中发现了敏感信息，在与对方联系时请保持谨慎',
      befriend,
    ),
    onMessage() {
      introduceToChat(member);
      navigation.navigate('Chat', chatParams(member));
    },
  };
}
