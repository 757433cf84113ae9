import { askShareTarget, UMShareModule } from '../platform/UMShareModule';
import type { MemberRecord } from '../store/records/member';

/** Asks where to share the member's public page. */
export const shareMember = ({ avatar, share_url: link = '', name }: MemberRecord): void =>
  askShareTarget((target) =>
    UMShareModule.share('Kinmora用户分享', avatar, link, `Kinmora创业会员 - ${name}`, target),
  );
