import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { SkillRecord } from '../store/records/common';
import { themeConstants } from '../theme';
import { Touch } from '../ui/Touch';

interface RemovableTagChipProps {
  tag: SkillRecord;
  /** Receives the tag's id. */
  onPress: (tagId: number) => void;
}

/** A chosen tag. A tap removes it. */
export const RemovableTagChip = memo(function RemovableTagChip({ tag, onPress }: RemovableTagChipProps) {
  return (
    <Touch label={`移除${tag.name}`} style={styles.touch} onPress={() => onPress(tag.id)}>
      <View style={styles.chip}>
        <Text style={styles.name}>{tag.name}</Text>
        <Text style={styles.close}>×</Text>
      </View>
    </Touch>
  );
});

const { MAIN_COLOR, SUNTEXT_FONT, WHITE_COLOR } = themeConstants;
const styles = StyleSheet.create({
  // Gives the chip the same height and distance as those that can be chosen.
  touch: { paddingTop: 14, paddingBottom: 2, marginBottom: -2, marginRight: 10 },
  chip: {
    height: 28,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 10,
    borderRadius: 2,
    backgroundColor: MAIN_COLOR,
  },
  name: { fontSize: SUNTEXT_FONT, lineHeight: 26, color: WHITE_COLOR },
  close: { fontSize: SUNTEXT_FONT, lineHeight: 26, color: WHITE_COLOR },
});
