/*
 * Shows the reasons as a group of radio rows and keeps the tapped one in its own state. The parent
 * can't set the selection; it only hears of taps through `onPress`, so it has to assume the first
 * reason until then.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import circle from '../../image/circle_check.png';
import circleSelected from '../../image/circle_check_selected.png';
import { themeConstants } from '../../theme';
import { SelectorCell } from './SelectorCell';

interface ReportReasonSelectorProps {
  /**
   * The texts must differ, because each one is both the key of its row and the value compared to
   * find the selected row.
   */
  reports: readonly string[];
  title?: string;
  /** Called after every tap. The first reason is selected at the beginning without a call. */
  onPress?: (reason: string) => void;
}

/** Selects one reason from a list. */
export function ReportReasonSelector({
  reports,
  title = '选择举报原因',
  onPress,
}: ReportReasonSelectorProps) {
  // Undefined until the first tap, and until then the first reason counts as chosen. For ['a',
  // 'b'] the row 'a' is selected at first, and 'b' after a tap on it.
  const [chosen, setChosen] = useState<string>();
  return (
    <View style={styles.block} role="radiogroup" aria-label={title}>
      <View style={styles.header}>
        <Text style={styles.title}>{title}</Text>
      </View>
      {reports.map((reason) => (
        <SelectorCell
          key={reason}
          title={reason}
          selected={reason === (chosen ?? reports[0])}
          selectedAccIcon={circleSelected}
          accIcon={circle}
          selectorCellStyle={styles.row}
          onPress={() => {
            setChosen(reason);
            onPress?.(reason);
          }}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { width: '100%', backgroundColor: themeConstants.WHITE_COLOR },
  header: {
    height: 40,
    justifyContent: 'center',
    paddingLeft: 15,
    borderBottomWidth: 1,
    borderBottomColor: themeConstants.DIVISION_BACK_COLOR,
  },
  title: { fontSize: themeConstants.MINITEXT_FONT, color: themeConstants.ASSIST_COLOR },
  row: { paddingHorizontal: 15 },
});
