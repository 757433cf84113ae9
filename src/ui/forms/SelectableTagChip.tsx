import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { themeConstants } from '../../theme';
import { Touch } from '../Touch';

interface SelectableTagChipProps {
  tag: { name: string; selected?: boolean };
  onPress?: () => void;
}

/** A tag that can be selected. The record contains the selection, which the screen changes. */
export const SelectableTagChip = memo(function SelectableTagChip({ tag, onPress }: SelectableTagChipProps) {
  const { name, selected = false } = tag;
  return (
    <Touch role="checkbox" label={name} checked={selected} style={styles.touch} onPress={onPress}>
      <View style={[styles.chip, selected && styles.selectedChip]}>
        <Text style={[styles.name, selected && styles.selectedName]}>{name}</Text>
      </View>
    </Touch>
  );
});

const { MAIN_COLOR, SELECTABLE_BACK_COLOR } = themeConstants;

const styles = StyleSheet.create({
  // The visible tag is 28 high. The space above it is part of its touch area.
  touch: { paddingTop: 14, paddingBottom: 2, marginBottom: -2, marginRight: 10 },
  chip: {
    paddingHorizontal: 10,
    borderWidth: 1,
    borderRadius: 2,
    borderColor: SELECTABLE_BACK_COLOR,
    backgroundColor: SELECTABLE_BACK_COLOR,
  },
  selectedChip: { borderColor: MAIN_COLOR, backgroundColor: MAIN_COLOR },
  name: { fontSize: themeConstants.SUNTEXT_FONT, lineHeight: 26, color: themeConstants.TEXT_COLOR },
  selectedName: { color: themeConstants.WHITE_COLOR },
});
