/*
 * Opens a sheet of share targets and passes the member's link, avatar and name to the share
 * module.
 */
import { actionSheet } from '../../platform/dialogs';
import { FRIEND, MOMENTS, UMShareModule } from '../../platform/UMShareModule';
import type { MemberRecord } from '../../store/records/member';

/**
 * Keeps the order of the sheet's first two options. Index 2, cancel, finds no target here, so
 * nothing is shared.
 */
const TARGETS = [MOMENTS, FRIEND] as const;

/** Asks where to share the member's public page. */
export function shareMember({ avatar, share_url: link = '', name }: MemberRecord): void {
  const options = ['微信朋友圈', '微信好友', '取消'];
  actionSheet({ title: '分享到', options, cancelButtonIndex: 2 }, (index) => {
    const target = TARGETS[index];
    if (target) UMShareModule.share('Kinmora用户分享', avatar, link, `Kinmora创业会员 - ${name}`, target);
  });
}
