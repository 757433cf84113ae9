import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

interface AnnouncementProps {
  /** Identifies the newest message that was received and is complete; undefined while there is none. */
  id?: string | number;
  /** What is read aloud, with its sender. */
  text?: string;
}

/**
 * Lets a screen reader read each message that arrives, once; nothing is seen of it. The message that is there when
 * the talk opens isn't read. For another talk in the same place, give it another `key`.
 */
export function Announcement({ id, text }: AnnouncementProps) {
  const [first] = useState(id);
  // A list may be empty for a moment while it loads anew: the same message isn't read again after that.
  const latest = useRef({ id, text });
  if (id !== undefined) latest.current = { id, text };
  const shown = latest.current;
  return (
    <View role="status" aria-live="polite" style={styles.unseen}>
      {shown.id === first ? null : (
        // A label instead of text, so that a search in the page doesn't find the message twice.
        <View key={shown.id} role="img" aria-label={shown.text} style={styles.words} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  unseen: { position: 'absolute', width: 1, height: 1, overflow: 'hidden', pointerEvents: 'none' },
  words: { width: 1, height: 1 },
});
