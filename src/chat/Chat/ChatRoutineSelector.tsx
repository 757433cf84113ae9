/*
 * Lists the quick replies above a fixed button for editing them. A tap hands the whole text to
 * `onRoutine`, and the panel itself neither sends nor stores anything.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { themeConstants } from '../../theme';
import { Touch } from '../../ui/Touch';

interface ChatRoutineSelectorProps {
  /**
   * Without a list the panel shows just the edit button. The texts serve as keys of the rows, so
   * each should occur once.
   */
  routines?: readonly string[];
  onRoutine: (text: string) => void;
  onEdit: () => void;
}

/** The panel of the member's quick replies. A tap sends one. */
export const ChatRoutineSelector = ({ routines = [], onRoutine, onEdit }: ChatRoutineSelectorProps) => (
  <View style={styles.panel}>
    <ScrollView keyboardShouldPersistTaps="handled" style={styles.list}>
      {routines.map((text) => (
        <Touch key={text} dim={0.7} style={styles.row} onPress={() => onRoutine(text)}>
          <Text style={styles.text}>{text}</Text>
        </Touch>
      ))}
    </ScrollView>
    <Touch style={styles.edit} onPress={onEdit}>
      <Text style={styles.editText}>+编辑快捷回复</Text>
    </Touch>
  </View>
);

const { DIVISION_BACK_COLOR, LINE_BORDER_COLOR, SUNTEXT_FONT, TEXT_COLOR, TEXT_FONT, WHITE_COLOR } =
  themeConstants;
/**
 * Of the height of 180, the edit button takes 45. The remaining 135 hold three rows of the least
 * height, 44, and further ones are reached by scrolling. Long texts wrap and make their row
 * higher.
 */
const styles = StyleSheet.create({
  panel: { height: 180, backgroundColor: WHITE_COLOR },
  list: { flex: 1 },
  row: {
    minHeight: 44,
    justifyContent: 'center',
    marginHorizontal: 15,
    paddingVertical: 10,
    borderBottomWidth: 1,
    borderBottomColor: DIVISION_BACK_COLOR,
  },
  text: { fontSize: TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
  edit: {
    height: 45,
    alignItems: 'center',
    justifyContent: 'center',
    borderTopWidth: 1,
    borderTopColor: LINE_BORDER_COLOR,
  },
  editText: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: '#5b99fa' },
});
