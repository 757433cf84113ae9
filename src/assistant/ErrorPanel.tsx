/*
 * Turns the error held in the assistant's state into a message with buttons, and renders nothing
 * while there is none. The quota error adds lines on the reset time and the reserved count, and a
 * button to upgrade. The refresh button is there for any error.
 */
import { StyleSheet, Text, View } from 'react-native';
import { AssistantButton } from './AssistantButton';
import { useAssistant } from './AssistantContext';
import { assistantStyles, colors } from './assistantStyles';
import { assistantRuntime, errorText } from './core';

/**
 * Uses a 24-hour clock and the device's time zone. A date that can't be parsed gives "Invalid
 * Date", not an exception.
 */
const local = (date: string) => new Date(date).toLocaleString('zh-CN', { hour12: false });

/** Shows the latest error and a button that helps with it. */
export function ErrorPanel() {
  const { state, t, upgrade } = useAssistant();
  const { error, uiConfig, quota } = state;
  if (!error) return null;
  // The upgrade button needs only this flag, while the two lines of text also need `quota`, which
  // can still be null.
  const isQuota = error === 'assistant_quota_insufficient';
  // Clears the error before it starts the three requests. Nothing is awaited, so the button
  // doesn't show their progress.
  const refresh = () => {
    assistantRuntime.clearError();
    assistantRuntime.refreshNotifications();
    assistantRuntime.refresh();
    assistantRuntime.refreshCircle();
  };
  return (
    <View role="alert" testID="assistant-error-panel" style={styles.panel}>
      <Text style={assistantStyles.text}>{errorText(error, uiConfig)}</Text>
      {isQuota && quota ? (
        <Text style={assistantStyles.small}>{t('quota_reset', { time: local(quota.resets_at) })}</Text>
      ) : null}
      {isQuota && quota?.reserved ? (
        <Text style={assistantStyles.small}>{t('quota_pending', { count: quota.reserved })}</Text>
      ) : null}
      <View style={[assistantStyles.row, styles.buttons]}>
        {isQuota ? (
          <AssistantButton primary title={t('quota_upgrade')} onPress={() => upgrade('quota')} />
        ) : null}
        <AssistantButton title={t('refresh')} onPress={refresh} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: {
    marginHorizontal: 15,
    marginBottom: 8,
    padding: 12,
    paddingBottom: 4,
    borderRadius: 10,
    backgroundColor: colors.own,
  },
  buttons: { gap: 16 },
});
