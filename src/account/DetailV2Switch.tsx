/*
 * Shows whether the fast detail pages are in effect and why, and saves the member's choice. The
 * gate state is read on mount and on focus, and replaced by what setDetailV2UserOverride returns.
 * The toggle and the hint are both derived from it, so they can't contradict each other.
 */
import { useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { DropDownHolder } from '../shell/DropDownHolder';
import { type DetailV2GateState, getDetailV2GateState, setDetailV2UserOverride } from '../shell/detailV2Gate';
import type { Navigation } from '../shell/navigation';
import { palette, themeConstants } from '../theme';
import { Toggle } from '../ui/forms/Toggle';
import { useBusy } from '../ui/forms/useBusy';

/** Says why the fast detail pages are on or off. */
function hintOf(gate: DetailV2GateState | undefined): string {
  // The order sets the precedence: with both forceOff and serverDefault set, the hint says
  // switched off. The member's own choice is named when nothing above it applies.
  if (!gate) return '';
  if (!gate.versionOk) return '当前版本不支持';
  if (gate.forceOff) return '已由后台关闭（紧急）';
  if (gate.serverDefault) return '已由后台开启';
  return gate.userOptIn ? '已提前开启（试验）' : '默认关闭，可提前开启试验';
}

/** Lets the member switch the fast detail pages on, unless the server has decided. */
export function DetailV2Switch({ navigation }: { navigation: Navigation }) {
  const [gate, setGate] = useState<DetailV2GateState>();
  const [saving, run] = useBusy();

  useEffect(() => {
    // A failed read is just logged and leaves the last state in place. Before the first success
    // the toggle is disabled and the hint empty.
    const read = () => void getDetailV2GateState().then(setGate, console.warn);
    read();
    return navigation.addListener('focus', read);
  }, [navigation]);

  const turn = (on: boolean) =>
    run(async () => {
      try {
        // The toggle isn't moved in advance. If saving fails, the gate is untouched, and the
        // toggle returns in its earlier position once the spinner goes.
        setGate(await setDetailV2UserOverride(on));
      } catch {
        DropDownHolder.showError('', '开关保存失败，请重试');
      }
    });

  return (
    <View style={styles.row}>
      <View style={styles.texts}>
        <Text style={styles.title}>详情页 CDN 加速（试验）</Text>
        <Text style={styles.hint}>{hintOf(gate)}</Text>
      </View>
      {saving ? (
        <ActivityIndicator size="small" color={themeConstants.MAIN_COLOR} aria-label="加载中" />
      ) : (
        <Toggle
          label="详情页 CDN 加速"
          value={!!gate?.effective}
          disabled={!gate || gate.locked}
          onChange={turn}
        />
      )}
    </View>
  );
}

const { DIVISION_BACK_COLOR, TEXT_COLOR, WHITE_COLOR } = themeConstants;

/**
 * The hint's minimum height equals one line, so the row doesn't grow when the gate's state
 * arrives.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 15,
    paddingHorizontal: 15,
    paddingVertical: 10,
    borderBottomWidth: 1,
    borderBottomColor: DIVISION_BACK_COLOR,
    backgroundColor: WHITE_COLOR,
  },
  texts: { flex: 1 },
  title: { fontSize: 15, lineHeight: 22, color: TEXT_COLOR },
  hint: { minHeight: 16, fontSize: 12, lineHeight: 16, color: palette.caption },
});
