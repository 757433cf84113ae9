/*
 * Returns a function that opens a sheet for one member, with reporting first and blocking or
 * unblocking second. The black_listed flag decides the wording, the request and the message of the
 * second action. Reporting goes through reportOnce to the report page, while blocking needs a
 * confirmation and then runs under the busy state.
 */
import { actionSheet, alert } from '../../platform/dialogs';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { Navigation } from '../../shell/navigation';
import { useSend } from '../../shell/store';
import * as homeActions from '../../store/actions/homeActions';
import type { MemberRecord } from '../../store/records/member';
import { useBusy } from '../../ui/forms/useBusy';
import { reportOnce } from '../../ui/reportOnce';

const REPORTS = [
  '虚假个人信息',
  '发布不适当内容对我造成骚扰',
  '存在欺诈骗钱的行为',
  '发布假冒信息',
  '发布广告/色情/违法内容',
];

/** Opens the menu for reporting or blocking a member. */
export function useMore(
  member: MemberRecord,
  navigation: Navigation,
  afterUnBlock?: (memberId: number) => void,
) {
  const send = useSend();
  const [blocking, run] = useBusy();
  const { id, black_listed: blocked } = member;

  const report = () =>
    reportOnce(member.user_flagged, () =>
      navigation.navigate('HomeReport', { reports: REPORTS, userId: id }),
    );

  async function block() {
    const { error } = await send(blocked ? homeActions.unblockUser(id) : homeActions.blockUser(id));
    if (error) return;
    // The flag still holds the state before the request, so the callback runs after a successful
    // unblocking and not after a blocking.
    if (blocked) afterUnBlock?.(id);
    DropDownHolder.showSuccess('', blocked ? '已经成功解除拉黑' : '已经成功拉黑此用户');
  }

  function confirmBlock() {
    // No second confirmation opens while a request is under way.
    if (blocking) return;
    alert('', blocked ? '确定要解除拉黑吗？' : '确定要拉黑此人吗？', [
      { text: '取消', style: 'cancel' },
      {
        text: blocked ? '解除' : '拉黑',
        style: blocked ? 'default' : 'destructive',
        onPress: () => void run(block),
      },
    ]);
  }

  return () => {
    // The handler below relies on this order: 0 reports, 1 blocks or unblocks, 2 cancels.
    const options = ['举报', blocked ? '移除黑名单' : '拉黑', '取消'];
    actionSheet(
      { title: '更多操作', options, cancelButtonIndex: 2, destructiveButtonIndex: blocked ? undefined : 1 },
      (index) => {
        if (index === 0) report();
        if (index === 1) confirmBlock();
      },
    );
  };
}
