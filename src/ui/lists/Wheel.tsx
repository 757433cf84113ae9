import { ActivityIndicator, StyleSheet, View } from 'react-native';

interface WheelProps {
  turning: boolean;
  color: string;
}

/**
 * The small wheel of a list that loads. While it rests it is a ring without an animation, because the browser
 * checks even paused animations whenever the page changes.
 */
export const Wheel = ({ turning, color }: WheelProps) =>
  turning ? (
    <ActivityIndicator size="small" color={color} aria-label="加载中" />
  ) : (
    <View style={[styles.ring, { borderColor: `${color}33`, borderBottomColor: color }]} />
  );

const styles = StyleSheet.create({
  ring: { width: 20, height: 20, borderRadius: 10, borderWidth: 2.5 },
});
