/*
 * Draws one verification step: picture, names and, at the right, exactly one of three things. A
 * verified step shows a fixed text, a step with a review state shows that state and calls onStatus
 * when touched, and the remaining ones show a button that calls onStart.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { getVerfications } from '../../shell/commonUtils';
import type { ReviewStatus } from '../../store/records/verification';
import { palette, themeConstants } from '../../theme';
import { Button, ButtonType } from '../../ui/Button';
import { SelectorArrow } from '../../ui/forms/SelectorArrow';
import { Picture } from '../../ui/Picture';
import { Touch } from '../../ui/Touch';
import { statusColor } from './statusColor';

/**
 * Taken from the function's return type, so the row follows when the entries gain or lose a field.
 */
export type Verification = ReturnType<typeof getVerfications>[number];

interface VerificationRowProps {
  entry: Verification;
  /** Starts the verification. */
  onStart: () => void;
  /** Opens the page with its state. */
  onStatus: () => void;
}

/** One step of the verification with its state. */
export function VerificationRow({ entry, onStart, onStatus }: VerificationRowProps) {
  // `verified` wins over the other fields. After it, the state needs both a text and a status
  // other than 'none': 'pending' with a text can be touched, while 'none' gives the start button
  // even if a text is present. The arrow is only a hint for an unlocked 'RoleList' entry; the
  // state can be touched without it.
  const { icon, name, subName, verified, status, verified_formatted: text, locked } = entry;
  return (
    <View style={styles.row}>
      <Picture source={icon} />
      <View style={styles.texts}>
        <Text style={styles.name}>{name}</Text>
        <Text numberOfLines={1} style={styles.about}>
          {subName}
        </Text>
      </View>
      {verified ? (
        <Text style={styles.done}>已经认证</Text>
      ) : text && status !== 'none' ? (
        <Touch label={`${name} ${text}`} hitSlop={12} style={styles.state} onPress={onStatus}>
          <Text style={[styles.status, { color: statusColor(status as ReviewStatus) }]}>{text}</Text>
          {entry.route === 'RoleList' && !locked ? <SelectorArrow /> : null}
        </Touch>
      ) : (
        <Button
          type={ButtonType.primary}
          rounded
          title="去认证"
          buttonStyle={styles.start}
          onPress={onStart}
        />
      )}
    </View>
  );
}

const { ASSIST_COLOR, DIVISION_BACK_COLOR, SMALLTITLE_FONT, SUBTITLE_FONT, SUNTEXT_FONT, TEXT_COLOR } =
  themeConstants;
/**
 * The row has a minimum height, so it can grow with its content. The texts take the width left
 * between the picture and the state.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 84,
    marginHorizontal: 15,
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: 1,
    borderBottomColor: DIVISION_BACK_COLOR,
  },
  texts: { flex: 1, marginHorizontal: 15, gap: 2 },
  name: { fontSize: SUBTITLE_FONT, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  about: { fontSize: SMALLTITLE_FONT, lineHeight: 18, color: palette.inkSoft },
  done: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: ASSIST_COLOR },
  state: { flexDirection: 'row', alignItems: 'center' },
  status: { fontSize: SUNTEXT_FONT, lineHeight: 20 },
  start: { width: 68 },
});
