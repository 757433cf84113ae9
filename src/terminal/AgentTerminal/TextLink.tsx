import { StyleSheet, Text } from 'react-native';
import { Touch } from '../../ui/Touch';
import { look } from './look';

interface TextLinkProps {
  title: string;
  /** Read by a screen reader instead of the title. */
  label?: string;
  onPress: () => void;
}

/** A text that can be pressed. */
export const TextLink = ({ title, label, onPress }: TextLinkProps) => (
  <Touch label={label} hitSlop={{ top: 12, bottom: 12, left: 8, right: 8 }} onPress={onPress}>
    <Text style={styles.text}>{title}</Text>
  </Touch>
);

const styles = StyleSheet.create({ text: { fontSize: 14, lineHeight: 20, color: look.ACCENT } });
