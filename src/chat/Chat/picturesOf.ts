import { stripLegacyStyle } from '../../shell/attachments/addresses';
import type { KMMessage } from '../../store/records/message';
import { EMMessageDirection } from '../../store/types/imMessageTypes';

/** One way to show a picture message: what the bubble draws, and what a tap opens. */
export interface Shown {
  small: string;
  full: string;
}

/**
 * The ways to show a picture message, the best first. The file on this device may be gone after a restart, and
 * a picture that was sent from another device never was here.
 */
export function picturesOf({ direction, body }: KMMessage): Shown[] {
  const { imageLocalPath: local = '', thumbnailRemoteUrl: thumbnail = '' } = body;
  const remote = stripLegacyStyle(body.imageRemoteUrl || thumbnail);
  const here = { small: local, full: local };
  const there = [
    { small: thumbnail, full: remote },
    { small: remote, full: remote },
  ];
  const received = direction === EMMessageDirection.EMMessageDirectionReceive;
  const ways = received ? [...there, here] : [here, ...there];
  // A repeated address would fail without a new error to go on from.
  return ways.filter(({ small }, index) => small && ways.findIndex((way) => way.small === small) === index);
}
