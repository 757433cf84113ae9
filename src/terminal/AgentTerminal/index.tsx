/*
 * Puts the café screen together around one terminal object, which is created with the screen,
 * started after the first render and destroyed on unmount. The parts receive this object instead
 * of separate props and select from it what they show. State that only neighbouring parts share,
 * such as the height of the host's area, stays in the small components here.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { clipped } from '../../platform/clipped';
import { type ScreenProps, useHeader } from '../../shell/navigation';
import { onDemand } from '../../shell/onDemand';
import { Announced } from './Announced';
import { CupConfirmation, MembershipOffer } from './CupDialogs';
import { Header } from './Header';
import { HostScene, PresenceLine } from './HostScene';
import { InputBar } from './InputBar';
import { colorsOf, isLow, look } from './look';
import { Notices, Toast } from './Notices';
import { Pages } from './Pages';
import { ReactionPicker } from './ReactionPicker';
import { ReplySheet } from './ReplySheet';
import { venueOf } from './screenState';
import { Tabletop } from './Tabletop';
import { createTerminal, type Terminal, useScreen, useView } from './terminal';

/** Loaded on demand, since only the operators use them. */
const Tools = onDemand(() => import('../tools'), { patient: true });

/** A café by day, a bar by night, and a host who listens, remembers and introduces the right people. */
export default function AgentTerminal({ navigation }: ScreenProps<'AgentTerminal'>) {
  useHeader({ statusColor: look.ACCENT });
  // Passed as a function, so later renders reuse the first terminal instead of creating another.
  const [terminal] = useState(() => createTerminal(navigation));
  useEffect(() => {
    terminal.start();
    // Handed over as a bare function, so `destroy` must work without `this`.
    return terminal.destroy;
  }, [terminal]);
  // `venueOf` returns one of two constant objects. The clock ticks every second, but the selected
  // value stays the same object until day turns to night.
  const { isNight } = useScreen(terminal, venueOf);
  const hasTools = useScreen(terminal, (state) => state.debugEnabled);
  const isTesting = useScreen(terminal, (state) => state.selfTestActive);
  return (
    <View style={[styles.page, { backgroundColor: colorsOf(isNight).page }]}>
      <Header terminal={terminal} />
      <Notices terminal={terminal} />
      <Presence terminal={terminal} />
      <Announced terminal={terminal} />
      <Said terminal={terminal} />
      <Tabletop terminal={terminal} />
      {isTesting ? null : <InputBar terminal={terminal} />}
      {hasTools ? <Tools terminal={terminal} /> : null}
      <Toast terminal={terminal} />
      <Pages terminal={terminal} />
      <CupConfirmation terminal={terminal} />
      <MembershipOffer terminal={terminal} />
      <ReactionPicker terminal={terminal} />
    </View>
  );
}

/**
 * The sheet and the presence line are siblings, so what they exchange is held here: the sheet
 * reports that it is up, and the line receives it as `solid`.
 */
function Presence({ terminal }: { terminal: Terminal }) {
  // Stays 0 until the first layout, so the sheet must cope with an area that has no height yet.
  const [height, setHeight] = useState(0);
  const [isSheetUp, setSheetUp] = useState(false);
  return (
    <View style={styles.presence} onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}>
      <HostScene terminal={terminal} />
      <ReplySheet terminal={terminal} height={height} onExpand={setSheetUp} />
      <PresenceLine terminal={terminal} solid={isSheetUp} />
    </View>
  );
}

/** The member's last message. Once there is a reply, only one line of it shows, and none while the member types. */
function Said({ terminal }: { terminal: Terminal }) {
  const text = useView(terminal, ({ bar }) => bar.latestUser?.text);
  // Reduced to a boolean, so the selected value doesn't change while the reply's text grows.
  const isAnswered = useView(terminal, ({ bar }) => !!bar.message);
  const isCollapsed = useScreen(terminal, (state) => state.tabletopCollapsed);
  const isTyping = useScreen(terminal, (state) => state.keyboardVisible);
  // While the member types, an unanswered message stays visible; an answered one gives way.
  if (!text || isCollapsed || (isTyping && isAnswered)) return null;
  return (
    <ScrollView style={styles.said} contentContainerStyle={styles.saidContent}>
      <Text style={styles.saidLabel}>你刚才说</Text>
      <Text selectable numberOfLines={isAnswered ? 1 : undefined} style={styles.saidText}>
        {text}
      </Text>
    </ScrollView>
  );
}

/**
 * In `said`, 5 points of padding and lines of 27 make 127 show about four and a half lines, and 46
 * on a low screen about one and a half.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  presence: { flex: 1, ...clipped, userSelect: 'none', backgroundColor: '#241B32' },
  // Cuts the last line in half, which shows that the text continues.
  said: { flexGrow: 0, maxHeight: isLow ? 46 : 127 },
  saidContent: { paddingVertical: 5, paddingHorizontal: 15, flexDirection: 'row', gap: 10 },
  saidLabel: { fontSize: 12, lineHeight: 29, color: look.SOFT },
  saidText: { flex: 1, fontSize: 17, lineHeight: 27, color: look.INK },
});
