/*
 * Shows one circle's people as wrapping rows of faces: first the members with a joined count, then
 * the pending invitees with theirs, a row that is left out when nobody is invited.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useAssistant } from './AssistantContext';
import { assistantStyles } from './assistantStyles';
import type { AssistantCircle } from './core';
import { Face } from './Face';

/**
 * Caps the faces of each row, not the numbers: 15 invitees give 12 faces and the count 15. The
 * members' number is members_count, or the length of the list when that is 0 or missing.
 */
const MOST = 12;

/** The members of a circle, and the people whose invitation is still open. */
export function CircleMemberStrip({ circle, opens }: { circle: AssistantCircle; opens?: boolean }) {
  const { t } = useAssistant();
  const { members, pending_invitees: invited } = circle;
  return (
    <View style={styles.strip}>
      <View style={[assistantStyles.row, styles.faces]}>
        {members.slice(0, MOST).map((person) => (
          <Face key={person.user_id} person={person} opens={opens} />
        ))}
        <Text style={assistantStyles.small}>
          {t('members_joined', { count: circle.members_count || members.length })}
        </Text>
      </View>
      {invited.length ? (
        <View style={[assistantStyles.row, styles.faces]}>
          {invited.slice(0, MOST).map((person) => (
            <Face key={person.user_id} person={person} pending opens={opens} />
          ))}
          <Text style={assistantStyles.small}>{t('members_pending', { count: invited.length })}</Text>
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  strip: { gap: 6 },
  faces: { flexWrap: 'wrap', gap: 5 },
});
