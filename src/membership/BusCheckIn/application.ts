import type { PickedVideo } from '../../platform/types';
import type { Id } from '../../shell/routeParams';
import type { ThroughTrainApplication, ThroughTrainRecord } from '../../store/records/payment';

export interface Draft {
  text: string;
  /** In the order in which the member chose them. */
  days: readonly string[];
  ideaId?: Id;
  /** A video chosen just now. */
  picked?: PickedVideo;
  /** The video of an earlier application. */
  earlier?: ThroughTrainRecord['video'];
}

/** Returns what is wrong with the application, or nothing if it can be sent. */
export function problemOf({ text, days, picked }: Draft): string | undefined {
  if (!text.trim()) return '直通车内容不能为空';
  if (days.length === 0) return '请选择展示时间';
  if ((picked?.duration ?? 0) > 20) return '视频时长不能超过20秒';
  if ((picked?.fileSize ?? 0) > 10) return '视频大小不能超过10M';
  return undefined;
}

/** Builds the request. `video` is the web address of the chosen video. */
export const requestBody = (
  { text, days, ideaId, earlier }: Draft,
  video = earlier?.url,
): ThroughTrainApplication => ({
  deliver_dates: [...days],
  description: text.trim(),
  ...(ideaId === undefined ? undefined : { idea_id: Number(ideaId) }),
  ...(video ? { video } : undefined),
});
