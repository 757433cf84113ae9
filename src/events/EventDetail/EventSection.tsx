/*
 * Gives the sections of an event's page a common frame, a heading of level two above the children
 * passed in, and exports the text styles for their content, so that body text and captions look
 * alike from section to section.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { palette, themeConstants } from '../../theme';

/** One section of an event's page with its heading. */
export const EventSection = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={styles.section}>
    <Text role="heading" aria-level={2} style={styles.title}>
      {title}
    </Text>
    {children}
  </View>
);

const { SMALLTITLE_FONT, SUBTITLE_FONT, TEXT_COLOR, TEXT_FONT } = themeConstants;

export const eventTexts = StyleSheet.create({
  text: { fontSize: TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
  caption: { fontSize: SMALLTITLE_FONT, lineHeight: 19, color: palette.caption },
});

const styles = StyleSheet.create({
  section: { marginTop: 20 },
  title: {
    marginBottom: 8,
    fontSize: SUBTITLE_FONT,
    lineHeight: 24,
    fontWeight: 'bold',
    color: TEXT_COLOR,
  },
});
