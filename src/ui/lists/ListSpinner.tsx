import { ActivityIndicator, StyleSheet, View } from 'react-native';

interface ListSpinnerProps {
  animating: boolean;
  color: string;
}

/**
 * The small spinner of a list. While nothing loads, it is a plain ring: a paused animation would give the
 * browser extra work whenever the page changes.
 */
export const ListSpinner = ({ animating, color }: ListSpinnerProps) =>
  animating ? (
    <ActivityIndicator size="small" color={color} aria-label="加载中" />
  ) : (
    <View style={[styles.ring, { borderColor: `${color}33`, borderBottomColor: color }]} />
  );

const styles = StyleSheet.create({
  ring: { width: 20, height: 20, borderRadius: 10, borderWidth: 2.5 },
});
