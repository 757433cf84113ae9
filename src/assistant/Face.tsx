/*
 * Draws a round face for a person: the picture if there is an address for it, otherwise a letter
 * on a coloured disc. The face then goes into a touchable that opens the profile, or into a plain
 * view with the role of an image. Both wrappers get the same label and the same frame for pending
 * people.
 */
import { StyleSheet, Text, View } from 'react-native';
import noAvatar from '../image/no_avatar.png';
import type { CircleMember } from '../store/records/assistant';
import { FallbackImage } from '../ui/FallbackImage';
import { Touch } from '../ui/Touch';
import { useAssistant } from './AssistantContext';
import { colors } from './assistantStyles';

interface FaceProps {
  person?: CircleMember;
  size?: number;
  /** The person is invited and hasn't answered yet. */
  pending?: boolean;
  /** Whether a tap opens the person's page. */
  opens?: boolean;
}

/** A person's picture, or the first letter of the name. */
export function Face({ person, size = 34, pending, opens }: FaceProps) {
  const { t, openProfile } = useAssistant();
  // Without a person, the three values are undefined: the fallback letter and the general member
  // label are shown, and a tap does nothing.
  const { name, avatar_url: uri, user_id: id } = person ?? {};
  const round = { width: size, height: size, borderRadius: size / 2 };
  const face = uri ? (
    <FallbackImage source={{ uri }} alt={noAvatar} style={round} />
  ) : (
    <View style={[styles.letter, round]}>
      <Text style={[styles.letterText, { fontSize: size / 2.3 }]}>
        {(name || t('avatar_fallback')).slice(0, 1)}
      </Text>
    </View>
  );
  const label = t(pending ? 'pending_avatar_accessibility' : 'avatar_accessibility', {
    name: name || t('member'),
  });
  // The frame is 2 wide and lies around the face, so its radius is larger by 2: a size of 34 gives
  // 17 for the face and 19 here.
  const look = pending && [styles.pending, { borderRadius: size / 2 + 2 }];
  return opens && id ? (
    <Touch label={label} hitSlop={5} style={look} onPress={() => openProfile(id)}>
      {face}
    </Touch>
  ) : (
    <View role="img" aria-label={label} style={look}>
      {face}
    </View>
  );
}

const styles = StyleSheet.create({
  letter: { alignItems: 'center', justifyContent: 'center', backgroundColor: '#f3dcae' },
  letterText: { fontWeight: 'bold', color: colors.mainText },
  pending: { borderWidth: 2, borderColor: '#b3a58d', opacity: 0.65 },
});
