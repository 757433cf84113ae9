/*
 * Draws one pill for each of the host's skills and colours it by whether the skill is on at the
 * moment. The list arrives finished from cupTexts, so nothing is decided here about access:
 * needsCup and isOn are only turned into a spoken status, a message and colours. Pressing a pill
 * shows the message as a toast and starts no skill. The same pills go into a wrapping grid or, if
 * compact, into a sideways row.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { dragToScroll } from '../../platform/dragToScroll';
import { Touch } from '../../ui/Touch';
import type { cupTexts } from './cups';
import { colorsOf, look } from './look';
import type { Terminal } from './terminal';

interface SkillsProps {
  terminal: Terminal;
  /**
   * Undefined until there is a snapshot of the member's access. The type is derived from cupTexts,
   * so a change there is checked here.
   */
  skills: ReturnType<typeof cupTexts>['skills'];
  isNight: boolean;
  /** Shows all skills in one row that scrolls sideways. */
  compact?: boolean;
}

/** What the host can do for the member, and for which of it the member needs a cup. */
export function Skills({ terminal: { toast }, skills, isNight, compact }: SkillsProps) {
  if (!skills) return <Text style={[styles.text, compact && styles.inset]}>技能状态同步中</Text>;
  const pills = skills.map(({ label, needsCup, isOn }) => {
    // isOn is tested before needsCup. '找人' reads '需要开启畅聊' while it is off and '畅聊可用' once it is
    // on.
    const status = !isOn ? '需要开启畅聊' : needsCup ? '畅聊可用' : '普通聊天可用';
    const message = isOn ? `${label}技能已开启` : '普通聊天不使用付费搜索；开一杯即可使用完整技能';
    return (
      <Touch
        key={label}
        label={`${label}技能：${status}`}
        hitSlop={compact ? { top: 10, bottom: 10 } : { top: 3, bottom: 3 }}
        style={[
          styles.pill,
          compact ? styles.small : styles.third,
          { backgroundColor: isOn ? look.LILAC : colorsOf(isNight).off },
        ]}
        onPress={() => toast(message)}
      >
        <View style={[styles.mark, isOn && styles.on]} />
        <Text style={[styles.text, compact && styles.smallText, isOn && styles.onText]}>{label}</Text>
      </Touch>
    );
  });
  if (!compact) return <View style={styles.grid}>{pills}</View>;
  return (
    <ScrollView
      ref={dragToScroll}
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.row}
    >
      {pills}
    </ScrollView>
  );
}

/**
 * A basis of 30% lets three pills and their gaps share a row, so six skills make two rows, and
 * flexGrow then fills the width.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8, rowGap: 6 },
  strip: { flexGrow: 0 },
  row: { flexGrow: 1, gap: 5, paddingHorizontal: 12, paddingBottom: 4 },
  pill: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 5, borderRadius: 12 },
  third: { flexBasis: '30%', flexGrow: 1, height: 24 },
  small: { flexGrow: 1, height: 22, paddingHorizontal: 5, gap: 3, borderRadius: 11 },
  mark: { width: 9, height: 9, borderWidth: 1, borderColor: look.SOFT, borderRadius: 5 },
  on: { borderColor: look.ACCENT_DEEP, backgroundColor: look.ACCENT_DEEP },
  text: { fontSize: 13, lineHeight: 18, color: look.SOFT },
  smallText: { fontSize: 11, lineHeight: 15 },
  inset: { paddingHorizontal: 15 },
  onText: { color: look.ACCENT_DEEP },
});
