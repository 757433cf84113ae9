/*
 * Presents one match as a card and lets the member invite the person. The button gives way to a
 * notice while an invitation is pending, and is absent when the card names nobody to invite or the
 * person is already in the current circle.
 */
import { StyleSheet, Text, View } from 'react-native';
import { alert } from '../../platform/dialogs';
import type { AssistantMatch } from '../../store/records/assistant';
import { AssistantButton } from '../AssistantButton';
import { useAssistant } from '../AssistantContext';
import { assistantStyles, colors } from '../assistantStyles';
import { assistantRuntime } from '../core';
import { Face } from '../Face';

/** A person who may fit a circle, with the reasons. */
export function MatchCard({ match }: { match: AssistantMatch }) {
  const { state, t } = useAssistant();
  const { user, counterpart, outlook, invitation_status: invited } = match;
  // Prefers the matched user and otherwise takes the owner of the matched counterpart. With
  // neither, this is undefined and no button appears.
  const invitee = user?.user_id ?? counterpart?.owner?.user_id;
  // Undefined while no circle is loaded, which counts as not being a member.
  const isHere = state.circle?.members.some(({ user_id }) => user_id === invitee);

  // Without an ok answer neither the notice nor the refresh happens. The notice isn't awaited, so
  // the circle is reloaded without waiting for it to be closed.
  async function invite() {
    if (!invitee) return;
    const answer = await assistantRuntime.invite(invitee);
    if (!answer?.ok) return;
    alert(t('invite_sent'), t('invite_sent_notice'));
    await assistantRuntime.refreshCircle();
  }
  return (
    <View style={[assistantStyles.card, styles.card]}>
      <View style={[assistantStyles.row, styles.head]}>
        {user ? <Face opens person={user} /> : null}
        <Text style={assistantStyles.heading}>{user?.name || counterpart?.title || t('cooperation')}</Text>
      </View>
      <Text style={assistantStyles.text}>{match.reason}</Text>
      <Text style={assistantStyles.small}>{t('match_notice')}</Text>
      {outlook?.steps?.map((step) => (
        <View key={step} style={[assistantStyles.row, styles.step]}>
          <View style={styles.dot} />
          <Text style={assistantStyles.small}>{step}</Text>
        </View>
      ))}
      {invited === 'pending' ? (
        <Text style={assistantStyles.small}>{t('candidate_invited')}</Text>
      ) : invitee && !isHere ? (
        <AssistantButton
          title={t('invite')}
          disabled={state.busy}
          style={styles.invite}
          onPress={() => void invite()}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 6 },
  head: { gap: 10 },
  step: { gap: 6 },
  dot: { width: 5, height: 5, borderRadius: 3, backgroundColor: colors.main },
  invite: { alignSelf: 'flex-start' },
});
