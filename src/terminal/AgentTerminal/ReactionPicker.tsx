/*
 * Draws a small card near the touched passage, with the choices of the scale, a way to quote the
 * passage and, after a vote, a way to undo it. It is open as long as reactionPicker is set in the
 * screen state, which also holds the place of the touch and the present score. The choices are
 * handed to saveReaction and quotePassage, and reactionSaving locks them while a vote is being
 * saved.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { between } from '../../shell/commonUtils/between';
import { screenHeight, screenWidth } from '../../shell/commonUtils/metrics';
import { Layer } from '../../ui/layers/Layer';
import { Touch } from '../../ui/Touch';
import { look } from './look';
import { quotePassage, SCALE, saveReaction } from './reactions';
import { type Terminal, useScreen } from './terminal';

/**
 * Full width from a screen of 344 on. A screen of 320 gives 296, which leaves 12 free on either
 * side.
 */
const WIDTH = Math.min(320, screenWidth - 24);

/** Opens above the touched passage and asks what the member thinks of it. */
export function ReactionPicker({ terminal }: { terminal: Terminal }) {
  const picker = useScreen(terminal, (state) => state.reactionPicker);
  const saving = useScreen(terminal, (state) => state.reactionSaving);
  const close = () => terminal.set({ reactionPicker: null });
  // Has to come after the hooks, which must run in the same order on every render.
  if (!picker) return null;
  // Centres the card on the touch but keeps it 12 away from the edges. On a screen of 375, a touch
  // at 40 would give -120 and so becomes 12, and one at 350 would give 190 and so becomes 43.
  const left = between(picker.pageX - WIDTH / 2, 12, screenWidth - WIDTH - 12);
  // Starts 96 above the touch, so the finger doesn't cover the choices. A touch at 50 would give
  // -46 and is held at 30.
  const top = between(picker.pageY - 96, 30, screenHeight - 150);
  // The Pressable fills the layer and comes before the card, so a press beside the card closes the
  // picker while one on the card doesn't reach it. A null score means that there is no vote yet,
  // hence no undo.
  return (
    <Layer visible label="这段话，你怎么看？" onRequestClose={close}>
      <Pressable role="button" aria-label="关闭态度选择" style={StyleSheet.absoluteFill} onPress={close} />
      <View style={[styles.card, { left, top }]}>
        <Text style={styles.title}>这段话，你怎么看？</Text>
        <View style={styles.choices}>
          {SCALE.map(({ score, icon, label }) => (
            <Touch
              key={score}
              label={label}
              selected={picker.score === score}
              disabled={saving}
              style={[styles.choice, picker.score === score && styles.chosen]}
              onPress={() => saveReaction(terminal, score)}
            >
              <Text style={styles.icon}>{icon}</Text>
              <Text style={styles.label}>{label}</Text>
            </Touch>
          ))}
          <Touch
            label="展开说说"
            disabled={saving}
            style={styles.choice}
            onPress={() => quotePassage(terminal)}
          >
            <Text style={[styles.icon, styles.arrow]}>↗</Text>
            <Text style={styles.label}>展开说说</Text>
          </Touch>
        </View>
        {picker.score === null ? null : (
          <Touch disabled={saving} style={styles.undo} onPress={() => saveReaction(terminal, null)}>
            <Text style={styles.undoText}>撤销这次标记</Text>
          </Touch>
        )}
      </View>
    </Layer>
  );
}

const { ACCENT, INK, LILAC, SOFT } = look;
const styles = StyleSheet.create({
  card: {
    position: 'absolute',
    width: WIDTH,
    paddingTop: 8,
    paddingHorizontal: 6,
    paddingBottom: 4,
    borderRadius: 10,
    backgroundColor: '#ffffff',
    boxShadow: '0 6px 24px rgba(32, 20, 60, 0.22)',
  },
  title: { fontSize: 14, lineHeight: 18, fontWeight: 'bold', textAlign: 'center', color: INK },
  choices: { flexDirection: 'row' },
  choice: { flex: 1, height: 52, alignItems: 'center', justifyContent: 'center', borderRadius: 8 },
  chosen: { backgroundColor: LILAC },
  icon: { fontSize: 23, lineHeight: 29 },
  arrow: { color: ACCENT },
  label: { fontSize: 11, lineHeight: 15, color: SOFT },
  undo: { height: 40, alignItems: 'center', justifyContent: 'center' },
  undoText: { fontSize: 13, lineHeight: 18, color: ACCENT },
});
