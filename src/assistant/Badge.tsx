import { StyleSheet, Text } from 'react-native';
import { useAssistant } from './AssistantContext';
import { assistantStyles } from './assistantStyles';

interface BadgeProps {
  count?: number;
  /** Places the badge over the corner of the element that contains it, instead of behind a text. */
  corner?: boolean;
  /** The text that a screen reader reads. */
  name?: string;
  testID?: string;
}

/** Shows a number of unread items. Draws nothing for 0. */
export function Badge({ count = 0, corner, name = 'unread_count', testID }: BadgeProps) {
  const { t } = useAssistant();
  if (!Number.isSafeInteger(count) || count <= 0) return null;
  return (
    <Text
      testID={testID}
      aria-label={t(name, { count })}
      style={[assistantStyles.badge, corner ? styles.corner : styles.inline]}
    >
      {count > 99 ? '99+' : count}
    </Text>
  );
}

const styles = StyleSheet.create({
  corner: { position: 'absolute', top: -8, right: -8, zIndex: 1 },
  inline: { marginLeft: 8 },
});
