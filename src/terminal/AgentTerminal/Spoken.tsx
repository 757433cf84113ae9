/*
 * Shows a reply of the host or, when the bar has no message, a notice with an optional button. The
 * reply, the notice and the latest words of the member come in through bar, while the venue, the
 * font size and the saved notes are read from the terminal's state. Presses go back through the
 * terminal, and the changed state decides what is marked as chosen or saved. The upper part
 * reports its height to the parent; the font row and the link for saving lie outside that
 * measurement.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Touch } from '../../ui/Touch';
import { applySuggestion, saveNote } from './input';
import { look, REPLY_FONTS } from './look';
import { ReactionSummary, Reply } from './Reply';
import { venueOf } from './screenState';
import { TextLink } from './TextLink';
import { type Terminal, useScreen } from './terminal';
import type { ReplyBar, TerminalNotice } from './view/bar';
import { wordsOf } from './words';

interface SpokenProps {
  terminal: Terminal;
  /**
   * If it holds both a message and a notice, the message wins and the notice is not drawn.
   */
  bar: ReplyBar;
  selectable: boolean;
  /** Receives the height of the reply, including the suggested replies. */
  onReplyHeight: (height: number) => void;
}

/** The content of the reply sheet: the speaker, the reply, and what the member can do with it. */
export function Spoken({ terminal, bar, selectable, onReplyHeight }: SpokenProps) {
  const { message, notice, latestUser } = bar;
  const isNight = useScreen(terminal, (state) => venueOf(state).isNight);
  // Replies and notices both get this style, so the choice made in FontRow applies to either.
  const font = REPLY_FONTS[useScreen(terminal, (state) => state.replyFontSize)];
  // Empty without a message. The same string is compared with the saved notes and handed to
  // saveNote, so the two uses have to stay in step.
  const words = message ? wordsOf(message) : '';
  // A note is recognised by its text and not by an id, so a later reply with the same words also
  // counts as saved.
  const isSaved = useScreen(terminal, ({ savedNotes }) => savedNotes.includes(words));
  // Falsy without a message and for an error. The heading then announces a status, and the link
  // for saving is left out.
  const isSpoken = message && message.kind !== 'error';
  // A reply at night gives 'BARTENDER · 对你说'. An error gives '本次对话 · 状态提示' once the member has
  // said something, and '本次到访 · 状态提示' before that.
  const speaker = isSpoken
    ? `${isNight ? 'BARTENDER' : 'BARISTA'} · 对你说`
    : `${latestUser ? '本次对话' : '本次到访'} · 状态提示`;
  // Only the inner View with onLayout is measured, so a part moved out of it no longer counts in
  // the reported height. The handler runs again when the layout changes, for instance after a
  // larger font is chosen. The label of a suggestion is also its key, so labels within one message
  // have to differ.
  return (
    <View style={styles.spoken}>
      <View onLayout={({ nativeEvent }) => onReplyHeight(nativeEvent.layout.height)}>
        <View style={styles.head}>
          <Text style={styles.speaker}>{speaker}</Text>
          <TextLink
            title="刚才聊过的 ↗"
            label="刚才聊过的，查看完整对话"
            onPress={() => terminal.set({ historyOpen: true })}
          />
        </View>
        {message ? (
          <Reply terminal={terminal} message={message} style={font} selectable={selectable} />
        ) : (
          <Text selectable={selectable} style={[styles.text, font]}>
            {notice?.text}
          </Text>
        )}
        {message ? (
          <ReactionSummary terminal={terminal} message={message} />
        ) : notice?.action ? (
          <NoticeButton terminal={terminal} action={notice.action} />
        ) : null}
        {message?.suggestedReplies.length ? (
          <View style={styles.suggestions}>
            {message.suggestedReplies.map((suggestion) => (
              <Touch
                key={suggestion.label}
                label={`填入回复：${suggestion.label}`}
                hitSlop={{ top: 4, bottom: 4 }}
                style={styles.suggestion}
                onPress={() => applySuggestion(terminal, suggestion)}
              >
                <Text style={styles.link}>{suggestion.label}</Text>
              </Touch>
            ))}
          </View>
        ) : null}
      </View>
      <View style={styles.end}>
        <FontRow terminal={terminal} />
        {isSpoken ? (
          <TextLink
            title={isSaved ? '已留在杯垫上 ✓' : '这句话，记到杯垫 ＋'}
            label="把当前回复记到杯垫"
            onPress={() => saveNote(terminal, words)}
          />
        ) : null}
      </View>
    </View>
  );
}

/**
 * Each pair holds the stored value and the name on the button. Without "as const" the values would
 * widen to string, and setReplyFont would no longer be given one of two literals.
 */
const FONTS = [
  ['standard', '标准'],
  ['large', '大号'],
] as const;

/**
 * Keeps no choice of its own: the mark moves only when setReplyFont has changed replyFontSize in
 * the terminal's state.
 */
function FontRow({ terminal }: { terminal: Terminal }) {
  const current = useScreen(terminal, (state) => state.replyFontSize);
  return (
    <View style={styles.fonts}>
      <Text style={styles.fontLabel}>字号</Text>
      {FONTS.map(([size, name]) => (
        <Touch
          key={size}
          label={`回复字号：${name}`}
          selected={size === current}
          hitSlop={{ top: 10, bottom: 10 }}
          style={[styles.font, size === current && styles.chosen]}
          onPress={() => terminal.setReplyFont(size)}
        >
          <Text style={[styles.fontLabel, size === current && styles.fontChosen]}>{name}</Text>
        </Touch>
      ))}
    </View>
  );
}

/**
 * Offers the one step that belongs to a notice. NonNullable makes the caller check that there is
 * an action before this is drawn.
 */
function NoticeButton({
  terminal: { visits },
  action,
}: {
  terminal: Terminal;
  action: NonNullable<TerminalNotice['action']>;
}) {
  // Anything other than 'recover_venue' is treated as a new greeting. A further kind of action
  // would need its own case for the label, the press and the text.
  const isRecovery = action === 'recover_venue';
  return (
    <Touch
      label={isRecovery ? '恢复本次招呼状态' : '再招呼一次'}
      style={[styles.suggestion, styles.notice]}
      onPress={() => void (isRecovery ? visits.recover() : visits.greetAgain())}
    >
      <Text style={styles.link}>{isRecovery ? '恢复状态' : '再招呼一次'}</Text>
    </Touch>
  );
}

const { ACCENT, INK, LILAC, SOFT } = look;
/**
 * maxWidth keeps a long suggestion inside the sheet, where its text can wrap. The button of a
 * notice shares that outline, and alignSelf stops it from being stretched over the full width.
 */
const styles = StyleSheet.create({
  spoken: { paddingHorizontal: 18, paddingBottom: 22 },
  head: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    marginBottom: 4,
  },
  speaker: { fontSize: 13, lineHeight: 18, fontWeight: 'bold', color: SOFT, userSelect: 'none' },
  link: { fontSize: 14, lineHeight: 20, color: ACCENT },
  fonts: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  fontLabel: { fontSize: 12, lineHeight: 16, color: SOFT },
  font: { height: 22, paddingHorizontal: 10, justifyContent: 'center', borderRadius: 11 },
  chosen: { backgroundColor: LILAC },
  fontChosen: { color: ACCENT },
  text: { color: INK },
  suggestions: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 14 },
  suggestion: {
    minHeight: 36,
    maxWidth: '100%',
    paddingVertical: 7,
    paddingHorizontal: 14,
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: '#B79AF0',
    borderRadius: 18,
  },
  notice: { alignSelf: 'flex-start', marginTop: 10 },
  end: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    alignItems: 'center',
    rowGap: 10,
    marginTop: 18,
  },
});
