import { alert } from '../../platform/dialogs';
import { askShareTarget, UMShareModule } from '../../platform/UMShareModule';
import type { IdeaDetailRecord } from '../../store/records/idea';

/** Asks where to share the project's public page, which exists once the project has passed the review. */
export const shareIdea = ({ detail, share_url: link = '' }: IdeaDetailRecord): void =>
  askShareTarget((target) => {
    if (detail.status !== 'accepted') return alert('', '项目还未通过审核，暂时无法分享', [{ text: '好的' }]);
    UMShareModule.share('Kinmora项目分享', detail.cover, link, `Kinmora创业项目 - ${detail.title}`, target);
  });
