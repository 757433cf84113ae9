import { actionSheet } from './dialogs';
import { handOver } from './handOver';
import { shareLink } from './share';

/** The places in WeChat to share to: a chat with a friend, or the member's moments. */
export const FRIEND = 2;
export const MOMENTS = 3;

export const UMShareModule = handOver('UMShareModule', {
  /** The callback is only called without a result when the share sheet closes. */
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

const TARGETS = [MOMENTS, FRIEND] as const;

/** Asks where in WeChat to share. */
export function askShareTarget(onTarget: (target: (typeof TARGETS)[number]) => void): void {
  const options = ['微信朋友圈', '微信好友', '取消'];
  actionSheet({ title: '分享到', options, cancelButtonIndex: 2 }, (index) => {
    const target = TARGETS[index];
    if (target) onTarget(target);
  });
}
