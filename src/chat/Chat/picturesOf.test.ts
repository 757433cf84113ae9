import type { KMMessage } from '../../store/records/message';
import { EMMessageDirection } from '../../store/types/imMessageTypes';
import { picturesOf } from './picturesOf';

const { EMMessageDirectionReceive: received, EMMessageDirectionSend: sent } = EMMessageDirection;

test.each([
  ['a received one, first the small one', received, { thumbnailRemoteUrl: 's', imageRemoteUrl: 'l' }, 's l'],
  [
    'one address for both, which is tried once',
    received,
    { thumbnailRemoteUrl: 'l', imageRemoteUrl: 'l' },
    'l',
  ],
  ['the own file before what was uploaded', sent, { imageLocalPath: 'f', imageRemoteUrl: 'l' }, 'f l'],
])('%s', (_, direction, body, ways) => {
  const found = picturesOf({ direction, body } as KMMessage);
  expect(found.map(({ small }) => small).join(' ')).toBe(ways);
});
