/*
 * Connects a message of the terminal with the Markdown renderer and with the votes on its
 * passages. Reply draws the text and opens the picker when a marked passage is pressed.
 * ReactionSummary lists the votes by score and can ask for a reorganized reply.
 */
import { StyleSheet, Text, View } from 'react-native';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { Touch } from '../../ui/Touch';
import { look } from './look';
import { Markdown } from './Markdown';
import { iconOf, inQuotes, openPicker, reactionSummary, reorganize } from './reactions';
import { type Terminal, useScreen, useView } from './terminal';
import type { TerminalMessage } from './view/messages';
import { closeMarks } from './words';

interface ReplyProps {
  terminal: Terminal;
  message: TerminalMessage;
  style: { fontSize: number; lineHeight: number };
  /**
   * Leaves less room for tables, as the bubble takes up part of the width.
   */
  inBubble?: boolean;
  /** False while dragging over the text moves the sheet. */
  selectable?: boolean;
}

/** A reply of the host, formatted while it arrives, or the reason why there is none. */
export function Reply({ terminal, message, style, inBubble, selectable = true }: ReplyProps) {
  // An error is drawn as it stands: Markdown signs in it stay visible, and it has no passages to
  // press.
  if (message.kind === 'error')
    return (
      <Text selectable={selectable} style={[styles.text, style]}>
        {message.text}
      </Text>
    );
  // Only a streaming text goes through closeMarks, as it can break off inside a mark. On a screen
  // of 390 a table is at least 332 wide, or 258 in a bubble, and never below 190.
  return (
    <Markdown
      text={message.kind === 'stream' ? closeMarks(message.text) : message.text}
      spans={message.reactionSpans}
      iconOf={(span) => iconOf(message, span)}
      onPressSpan={(span, event) => openPicker(terminal, message, span, event)}
      style={style}
      selectable={selectable}
      tableWidth={Math.max(190, screenWidth - (inBubble ? 132 : 58))}
    />
  );
}

/** The member's votes on a reply, and a button to have it rewritten accordingly. */
export function ReactionSummary({ terminal, message }: Pick<ReplyProps, 'terminal' | 'message'>) {
  const canSend = useView(terminal, (view) => view.canSend);
  const selfTestActive = useScreen(terminal, (state) => state.selfTestActive);
  const summary = reactionSummary(message);
  // Without votes there is nothing to reorganize by, so the button is left out as well.
  if (!summary.length) return null;
  // The votes stay readable and selectable while the button is disabled.
  const disabled = !canSend || selfTestActive;
  return (
    <View role="group" aria-label="你对这条回复的看法" style={styles.summary}>
      <Text style={styles.title}>你对这段回复的看法</Text>
      {summary.map(({ score, icon, label, quotes }) => (
        <Text key={score} selectable style={styles.vote}>
          {`${icon} ${label}：${inQuotes(quotes)}`}
        </Text>
      ))}
      <Touch
        label="按我的看法重新整理"
        disabled={disabled}
        hitSlop={{ top: 8, bottom: 12 }}
        style={styles.again}
        onPress={() => reorganize(terminal, message)}
      >
        <Text style={[styles.link, disabled && styles.resting]}>按我的看法重新整理 ↓</Text>
      </Touch>
    </View>
  );
}

const { ACCENT, INK, SOFT } = look;
const styles = StyleSheet.create({
  text: { color: INK },
  summary: { marginTop: 12, padding: 12, borderRadius: 8, backgroundColor: '#F6F0FF', gap: 4 },
  title: { fontSize: 13, lineHeight: 18, fontWeight: '600', color: SOFT },
  vote: { fontSize: 14, lineHeight: 21, color: INK },
  again: { alignSelf: 'flex-start', paddingTop: 2 },
  link: { fontSize: 14, lineHeight: 20, color: ACCENT },
  resting: { color: SOFT },
});
