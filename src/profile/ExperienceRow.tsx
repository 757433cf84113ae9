/*
 * Draws a work or education entry in one of two modes. As a choice it has a radio mark in front
 * and an edit button behind; otherwise it ends with the verification status and an arrow. The kind
 * of entry decides the icon and which two fields fill the lines: title and company for work,
 * school and major for education. The row keeps no state and reports presses to its owner.
 */
import { StyleSheet, Text, View } from 'react-native';
import mark from '../image/circle_check.png';
import selectedMark from '../image/circle_check_selected.png';
import currentMark from '../image/current_role_icon.png';
import schoolIcon from '../image/home_detail_edu.png';
import companyIcon from '../image/home_detail_work.png';
import unverified from '../image/role_verification.png';
import verified from '../image/role_verification_verified.png';
import type { ExperienceRecord } from '../store/records/member';
import { palette, themeConstants } from '../theme';
import { SelectorArrow } from '../ui/forms/SelectorArrow';
import { memoRow } from '../ui/memoRow';
import { Picture } from '../ui/Picture';
import { TextButton } from '../ui/TextButton';
import { Touch } from '../ui/Touch';
import { statusColor } from './verification/statusColor';

/**
 * The value for edu is 0 and thus falsy, so compare with === instead of testing for truth. The
 * const assertion narrows the prop's type to 0 or 1.
 */
export const ItemType = { edu: 0, exp: 1 } as const;

interface ExperienceRowProps {
  data: ExperienceRecord;
  itemType: (typeof ItemType)[keyof typeof ItemType];
  /**
   * The id of the chosen entry. If left out, the current entry counts as chosen.
   */
  selectedId?: number;
  /** Draws the row as a choice, with a button to edit it. Otherwise it shows the state of its verification. */
  chooseMode?: boolean;
  onPress: () => void;
  /**
   * Used only in choose mode, where the edit button is drawn.
   */
  onEdit?: () => void;
}

/** One entry about work or education. */
export const ExperienceRow = memoRow(function ExperienceRow(props: ExperienceRowProps) {
  const { data, itemType, selectedId, chooseMode, onPress, onEdit } = props;
  const work = itemType === ItemType.exp;
  // An explicit selection beats is_current: with selectedId 5, the entry 5 is marked even if entry
  // 3 is the current one. The test for undefined lets an id of 0 count as a selection too.
  const selected = selectedId === undefined ? !!data.is_current : data.id === selectedId;
  // An entry without verification data reads 未认证, and statusColor is then called with undefined.
  const { status, status_formatted: text = '未认证' } = data.verification ?? {};
  // The edit button lies beside the touchable area, not inside it, so editing doesn't also choose
  // the entry. The badge follows data.verified, while the text at the end follows
  // data.verification.
  return (
    <View style={styles.row}>
      <Touch
        role={chooseMode ? 'radio' : undefined}
        checked={chooseMode ? selected : undefined}
        style={styles.main}
        onPress={onPress}
      >
        {chooseMode ? <Picture source={selected ? selectedMark : mark} style={styles.check} /> : null}
        <View>
          <Picture source={work ? companyIcon : schoolIcon} />
          {data.is_current ? <Picture source={currentMark} label="当前" style={styles.current} /> : null}
        </View>
        <View style={styles.texts}>
          <View style={styles.line}>
            <Text numberOfLines={1} style={styles.title}>
              {work ? data.title : data.school}
            </Text>
            <Picture
              source={data.verified ? verified : unverified}
              label={data.verified ? '已认证' : '未认证'}
              style={styles.badge}
            />
          </View>
          <Text numberOfLines={1} style={styles.place}>
            {work ? data.company : data.major}
          </Text>
        </View>
        {chooseMode ? null : (
          <>
            <Text style={[styles.status, { color: statusColor(status) }]}>{text}</Text>
            <SelectorArrow />
          </>
        )}
      </Touch>
      {chooseMode ? (
        <TextButton title="编辑" titleStyle={styles.edit} buttonStyle={styles.editButton} onPress={onEdit} />
      ) : null}
    </View>
  );
});

const { DIVISION_BACK_COLOR, MAIN_COLOR, SMALLTITLE_FONT, SUBTITLE_FONT, SUNTEXT_FONT, TEXT_COLOR } =
  themeConstants;
/**
 * A long title shrinks and is cut to one line, while the badge keeps its size next to it. The mark
 * for the current entry is positioned absolutely, so it overlaps the icon's corner without moving
 * the texts.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 78,
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: 1,
    borderBottomColor: DIVISION_BACK_COLOR,
  },
  main: { flex: 1, minHeight: 78, flexDirection: 'row', alignItems: 'center' },
  check: { width: 22, height: 22, marginRight: 15 },
  texts: { flex: 1, marginLeft: 15, gap: 3 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  title: { flexShrink: 1, fontSize: SUBTITLE_FONT, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  badge: { flexShrink: 0 },
  place: { fontSize: SMALLTITLE_FONT, lineHeight: 18, color: palette.inkSoft },
  status: { marginLeft: 10, fontSize: SUNTEXT_FONT, lineHeight: 20 },
  editButton: { height: 44, paddingLeft: 15, justifyContent: 'center' },
  edit: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: MAIN_COLOR },
  current: { position: 'absolute', top: -7, left: -5 },
});
