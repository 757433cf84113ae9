/*
 * Renders the top of a sign-up step: a heading, which may be any node, above a line of plain text.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { screenWidth } from '../shell/commonUtils';
import { palette } from '../theme';
import { commonStyles } from '../ui/commonStyles';

/** The heading of a step of the sign-up, and why the step matters. */
export const SignupTitle = ({ title, text }: { title: ReactNode; text: string }) => (
  <>
    <Text role="heading" style={[commonStyles.big_title_text_nw, styles.title]}>
      {title}
    </Text>
    <Text style={styles.text}>{text}</Text>
  </>
);

/**
 * Scales the line height with the screen: 43 on a width of 375, about 47.5 on 414.
 */
const styles = StyleSheet.create({
  title: { marginTop: 50, lineHeight: (screenWidth * 43) / 375 },
  text: { marginTop: 5, fontSize: 14, lineHeight: 20, color: palette.inkSoft },
});
