/*
 * Picks the text for the screen reader from the bar's current message, the visit and the venue,
 * and hands it to `Announcement`.
 */
import { Announcement } from '../../ui/Announcement';
import { venueOf } from './screenState';
import { type Terminal, useScreen, useView } from './terminal';
import { visitMessageKey } from './visit';
import { wordsOf } from './words';

/** Has a screen reader read each complete reply of this visit, once. */
export function Announced({ terminal }: { terminal: Terminal }) {
  const message = useView(terminal, ({ bar }) => bar.message);
  const { visitId, baselineMessageKeys } = useScreen(terminal, (state) => state.visitCursor);
  const { isNight } = useScreen(terminal, venueOf);
  const key = message && visitMessageKey(message);
  // Replies that are still streaming are left out, and so are those whose keys are in the visit's
  // baseline.
  const isNew = message && key && message.kind !== 'stream' && !baselineMessageKeys.includes(key);
  // A new `visitId` mounts a fresh `Announcement`, so nothing carries over from the last visit.
  return (
    <Announcement
      key={visitId}
      {...(isNew && { id: key, text: `${isNight ? 'Bartender' : 'Barista'}：${wordsOf(message)}` })}
    />
  );
}
