import { StyleSheet, Text } from 'react-native';
import { themeConstants } from '../../theme';

/** The title above the fields of a long form. */
export const FormHeading = ({ text }: { text: string }) => (
  <Text role="heading" aria-level={2} style={styles.heading}>
    {text}
  </Text>
);

const styles = StyleSheet.create({
  heading: {
    marginVertical: 10,
    fontSize: 24,
    lineHeight: 32,
    fontWeight: 'bold',
    color: themeConstants.TEXT_COLOR,
  },
});
