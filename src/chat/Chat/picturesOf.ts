import { stripLegacyStyle } from '../../shell/attachments/addresses';
import type { KMMessage } from '../../store/records/message';
import { EMMessageDirection } from '../../store/types/imMessageTypes';

/** One way to show a picture message: the address in the bubble, and the one that a tap opens. */
export interface Shown {
  small: string;
  full: string;
}

/**
 * Returns the ways to show a picture message, the best first. The local file may be missing after a restart or
 * if the picture was sent from another device.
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
  // The browser reports no second error for the same address, so repeated ones would stop the attempts.
  return ways.filter(({ small }, index) => small && ways.findIndex((way) => way.small === small) === index);
}
