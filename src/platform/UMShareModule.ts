import { handOver } from './handOver';
import { shareLink } from './share';

/** Where a share goes in WeChat: to a friend or to the moments. */
export const FRIEND = 2;
export const MOMENTS = 3;

export const UMShareModule = handOver('UMShareModule', {
  /** The callback tells nothing more than that the share sheet has closed. */
  share(
    title: string,
    _picture: string | null | undefined,
    link: string,
    description: string,
    _platform: typeof FRIEND | typeof MOMENTS,
    callback: () => void = () => {},
  ) {
    shareLink(title, description, link).catch(console.warn).then(callback);
  },
});
