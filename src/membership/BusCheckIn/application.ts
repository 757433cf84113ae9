import type { PickedVideo } from '../../platform/types';
import type { Id } from '../../shell/routeParams';
import type { ThroughTrainApplication, ThroughTrainRecord } from '../../store/records/payment';

export interface Draft {
  text: string;
  /** In the order in which they were picked. */
  days: readonly string[];
  ideaId?: Id;
  /** Picked just now. */
  picked?: PickedVideo;
  /** Of an earlier application. */
  earlier?: ThroughTrainRecord['video'];
}

/** What is wrong with an application; nothing when it can be sent. */
export function problemOf({ text, days, picked }: Draft): string | undefined {
  if (!text.trim()) return '直通车内容不能为空';
  if (days.length === 0) return '请选择展示时间';
  if ((picked?.duration ?? 0) > 20) return '视频时长不能超过20秒';
  if ((picked?.fileSize ?? 0) > 10) return '视频大小不能超过10M';
  return undefined;
}

/** `video` is the address of the picked one, now that it is stored. */
export const requestBody = (
  { text, days, ideaId, earlier }: Draft,
  video = earlier?.url,
): ThroughTrainApplication => ({
  deliver_dates: [...days],
  description: text.trim(),
  ...(ideaId === undefined ? undefined : { idea_id: Number(ideaId) }),
  ...(video ? { video } : undefined),
});
