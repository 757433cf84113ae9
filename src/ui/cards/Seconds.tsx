import { Text } from 'react-native';
import { twoDigits } from '../../shell/commonUtils/dayText';
import type { SecondsProps } from './secondsProps';

/** The seconds of a countdown, with two digits. */
export const Seconds = ({ ref, value, style }: SecondsProps) => (
  <Text ref={ref} style={style}>
    {twoDigits(value)}
  </Text>
);

/** Shows another value without rendering. Returns false if that isn't possible. */
export const showSeconds = (_view: Text | null, _value: number): boolean => false;
