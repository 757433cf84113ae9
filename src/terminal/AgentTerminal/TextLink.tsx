import { StyleSheet, Text } from 'react-native';
import { Touch } from '../../ui/Touch';
import { look } from './look';

interface TextLinkProps {
  title: string;
  /** What a screen reader says instead. */
  label?: string;
  onPress: () => void;
}

/** Words to press, in the venue's colour. */
export const TextLink = ({ title, label, onPress }: TextLinkProps) => (
  <Touch label={label} hitSlop={{ top: 12, bottom: 12, left: 8, right: 8 }} onPress={onPress}>
    <Text style={styles.text}>{title}</Text>
  </Touch>
);

const styles = StyleSheet.create({ text: { fontSize: 14, lineHeight: 20, color: look.ACCENT } });
