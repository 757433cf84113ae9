/*
 * Checks which addresses `picturesOf` offers and in which order, for received and sent pictures.
 */
import type { KMMessage } from '../../store/records/message';
import { EMMessageDirection } from '../../store/types/imMessageTypes';
import { picturesOf } from './picturesOf';

const { EMMessageDirectionReceive: received, EMMessageDirectionSend: sent } = EMMessageDirection;

test.each([
  [
    'a received picture, the small version first',
    received,
    { thumbnailRemoteUrl: 's', imageRemoteUrl: 'l' },
    's l',
  ],
  [
    'one address for both versions, tried once',
    received,
    { thumbnailRemoteUrl: 'l', imageRemoteUrl: 'l' },
    'l',
  ],
  ['a sent picture, the local file first', sent, { imageLocalPath: 'f', imageRemoteUrl: 'l' }, 'f l'],
])('%s', (_, direction, body, ways) => {
  const found = picturesOf({ direction, body } as KMMessage);
  // Joins the `small` addresses into one string, so that a wrong order, a repeated address or an
  // extra empty one fails the comparison.
  expect(found.map(({ small }) => small).join(' ')).toBe(ways);
});
