import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

interface AnnouncementProps {
  /** The id of the newest complete message from somebody else, or undefined if there is none. */
  id?: string | number;
  /** The text to read, with the sender's name. */
  text?: string;
}

/**
 * Lets screen readers read each new message once, without showing it. The latest message at the opening isn't
 * read. Another chat in the same place needs another `key`.
 */
export function Announcement({ id, text }: AnnouncementProps) {
  const [first] = useState(id);
  // Remembers the latest message, because the list may be empty for a moment while it is loaded again.
  const latest = useRef({ id, text });
  if (id !== undefined) latest.current = { id, text };
  const shown = latest.current;
  return (
    <View role="status" aria-live="polite" style={styles.unseen}>
      {shown.id === first ? null : (
        // Uses a label instead of text, so that searching in the page doesn't find the message twice.
        <View key={shown.id} role="img" aria-label={shown.text} style={styles.words} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  unseen: { position: 'absolute', width: 1, height: 1, overflow: 'hidden', pointerEvents: 'none' },
  words: { width: 1, height: 1 },
});
