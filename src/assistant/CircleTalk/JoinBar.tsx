import { StyleSheet, Text, View } from 'react-native';
import { AssistantButton } from '../AssistantButton';
import { useAssistant } from '../AssistantContext';
import { assistantStyles, colors } from '../assistantStyles';
import { type AssistantInvitation, assistantRuntime } from '../core';

/** Returns the hours that are left, rounded up, at least 1. */
const hoursLeft = (end: string, now = Date.now()) =>
  Math.max(1, Math.ceil((Date.parse(end) - now) / 3_600_000));

/** The buttons that accept or decline an invitation. */
export function InvitationButtons({ invitation }: { invitation: AssistantInvitation }) {
  const { state, t } = useAssistant();
  const { id, expires_at: end } = invitation;
  return (
    <>
      {end ? (
        <Text style={assistantStyles.small}>{t('invitation_expiry', { hours: hoursLeft(end) })}</Text>
      ) : null}
      <View style={[assistantStyles.row, styles.buttons]}>
        <AssistantButton
          primary
          title={t('join')}
          disabled={state.busy}
          onPress={() => void assistantRuntime.respondInvitation(id, 'accept')}
        />
        <AssistantButton
          title={t('decline')}
          disabled={state.busy}
          onPress={() => void assistantRuntime.respondInvitation(id, 'decline')}
        />
      </View>
    </>
  );
}

/** Shown in place of the text field to somebody who is invited but hasn't joined yet. */
export function JoinBar({ invitation }: { invitation: AssistantInvitation }) {
  const { t } = useAssistant();
  return (
    <View style={styles.bar}>
      <Text style={assistantStyles.small}>{t('join_notice')}</Text>
      <InvitationButtons invitation={invitation} />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { padding: 15, gap: 6, borderTopWidth: 1, borderTopColor: colors.line },
  buttons: { gap: 18, marginTop: 12 },
});
