import { Text } from 'react-native';

/** Stands where a page will be. */
export function StandIn() {
  return <Text>敬请期待</Text>;
}
