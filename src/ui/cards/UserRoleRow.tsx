/*
 * Shows a member's role on one line, followed by what `renderIcon` makes of the `verified` mark. A
 * missing or empty role gives way to a placeholder, so the line has text in either case.
 */
import { StyleSheet, Text, View } from 'react-native';
import verified from '../../image/tabbar_home_job_verification.png';
import type { MemberSummary } from '../../store/records/common';
import { commonStyles } from '../commonStyles';
import { renderIcon } from '../renderIcon';

/** A member's current role and company. */
export function UserRoleRow({ data }: { data: Partial<Pick<MemberSummary, 'status_role' | 'verified'>> }) {
  return (
    <View style={styles.row}>
      <Text numberOfLines={1} style={[commonStyles.font_13_nrl_gry, styles.role]}>
        {data.status_role || '未透露当前经历'}
      </Text>
      {renderIcon(data.verified, verified, styles.badge)}
    </View>
  );
}

/**
 * A role is cut at 200 wide, or earlier in a narrow row, because the text may shrink.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  role: { flexShrink: 1, maxWidth: 200, lineHeight: 18 },
  badge: { width: 42, height: 14 },
});
