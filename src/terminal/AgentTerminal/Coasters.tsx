/*
 * Lays out one horizontal row: a fixed drink on the left and a strip of cards that scrolls
 * sideways beside it. People and project results come from the terminal's view, while the saved
 * notes and the drink key come from its screen state. Nothing selected is kept here: a press
 * writes an id, a note or a flag into the screen state through the terminal's set, and whatever
 * reads that field reacts. The cards share one frame component, and the strip closes with a blank
 * card that can't be pressed.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { dragToScroll } from '../../platform/dragToScroll';
import { Touch } from '../../ui/Touch';
import { CandidateAvatar } from './CandidateAvatar';
import { drinkOf } from './drinks';
import { Glass } from './Glass';
import { look } from './look';
import { type Terminal, useScreen, useView } from './terminal';
import { useCup } from './useCup';

/** The member's drink, and a coaster for each person, result and note. */
export function Coasters({ terminal, isNight }: { terminal: Terminal; isNight: boolean }) {
  const { candidates, projectResults } = useView(terminal, (view) => ({
    candidates: view.candidates,
    projectResults: view.projectResults,
  }));
  const notes = useScreen(terminal, (state) => state.savedNotes);
  // set is taken off the terminal and called bare below, so it must work without a `this`.
  const { set } = terminal;
  // One counter serves the three lists and starts again at 0 on each render, so the colours run on
  // from one list into the next. With three people (cream, lilac, cream) the first result gets
  // lilac.
  let index = 0;
  // The old value of index decides: 0 gives cream, 1 gives lilac, 2 gives cream again. Call it
  // exactly once per coaster and in display order, or two neighbours get the same ground.
  const nextGround = () => (index++ % 2 ? styles.lilac : styles.cream);
  return (
    <View style={styles.row}>
      <OwnDrink terminal={terminal} isNight={isNight} />
      <ScrollView
        ref={dragToScroll}
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.strip}
        contentContainerStyle={styles.coasters}
      >
        {candidates.map((candidate) => (
          <Coaster
            key={`person:${candidate.id}`}
            label={`人物杯垫：${candidate.title}`}
            ground={nextGround()}
            kind="值得认识的人 ↗"
            onPress={() => set({ selectedCandidateId: candidate.id })}
          >
            <CandidateAvatar uri={candidate.avatar} size={26} />
            <Title>{candidate.title}</Title>
            <Words lines={2}>{candidate.worthMeeting || candidate.subtitle}</Words>
          </Coaster>
        ))}
        {projectResults.map((result) => (
          <Coaster
            key={result.id}
            label={`${result.kindLabel}杯垫：${result.title}`}
            ground={nextGround()}
            kind={`${result.kindLabel} ↗`}
            onPress={() => set({ selectedProjectResultId: result.id })}
          >
            <Text style={styles.mark}>◇</Text>
            <Title>{result.title}</Title>
            <Words lines={2}>{result.subtitle}</Words>
          </Coaster>
        ))}
        {notes.map((note, at) => (
          <Coaster
            key={note}
            label="查看记录杯垫"
            ground={nextGround()}
            kind={`刚才记下的 · ${at + 1}`}
            onPress={() => set({ selectedNote: note })}
          >
            <Text style={styles.mark}>✦</Text>
            <Words lines={4}>{note}</Words>
          </Coaster>
        ))}
        <View style={[styles.coaster, styles.empty]}>
          <Text style={styles.kind}>留一张空杯垫</Text>
          <Text style={styles.plus}>＋</Text>
          <Text style={[styles.words, styles.centred]}>{'聊到有用的东西，\n就留在你手边。'}</Text>
        </View>
      </ScrollView>
    </View>
  );
}

/**
 * Joins the drink chosen by hour and key with the cup's current percent. That one percent feeds
 * the spoken label, the liquid in the glass and the bar below it, so the three can't disagree. A
 * press opens the drink menu and doesn't touch the cup.
 */
function OwnDrink({ terminal, isNight }: { terminal: Terminal; isNight: boolean }) {
  const drink = drinkOf(
    isNight,
    useScreen(terminal, (state) => state.drinkKey),
  );
  // The percent is used directly as a CSS-like width: at 50 the level covers 42 of the track's 84
  // points.
  const { percent, hint } = useCup(terminal);
  return (
    <Touch
      label={`${drink.name}，当前杯量${percent}%，点击只更换外观`}
      style={styles.drink}
      onPress={() => terminal.set({ drinkMenuOpen: true })}
    >
      <Glass drink={drink} percent={percent} scale={0.86} />
      <Text numberOfLines={1} style={styles.name}>
        {drink.name}
      </Text>
      <View style={styles.track}>
        <View style={[styles.level, { width: `${percent}%` }]} />
      </View>
      <Text numberOfLines={2} style={styles.hint}>
        {hint}
      </Text>
    </Touch>
  );
}

/**
 * What the three kinds of coaster have in common; what differs between them is passed as children.
 */
interface CoasterProps {
  /**
   * Read out for the whole coaster, since the coaster is a single touch target.
   */
  label: string;
  /**
   * A style merged after the shared coaster style, so it may override the size or padding as well
   * as add the colour.
   */
  ground: object;
  /**
   * The small line at the top, cut off after one line.
   */
  kind: string;
  onPress: () => void;
  children: ReactNode;
}

/**
 * Draws the frame around a coaster's own content. The dashed seam is positioned absolutely, so it
 * takes no room in the layout, and it ignores pointers so that it can't catch a press meant for
 * the coaster.
 */
const Coaster = ({ label, ground, kind, onPress, children }: CoasterProps) => (
  <Touch label={label} style={[styles.coaster, ground]} onPress={onPress}>
    <View pointerEvents="none" style={styles.seam} />
    <Text numberOfLines={1} style={styles.kind}>
      {kind}
    </Text>
    {children}
  </Touch>
);

/**
 * Kept to one line because the coaster has a fixed height of 122 and a longer title would push the
 * words out of it.
 */
const Title = ({ children }: { children: string }) => (
  <Text numberOfLines={1} style={styles.title}>
    {children}
  </Text>
);

/**
 * The caller sets the number of lines by what else is on the coaster: 2 below a title, 4 for a
 * note, which has none.
 */
const Words = ({ lines, children }: { lines: number; children: string }) => (
  <Text numberOfLines={lines} style={styles.words}>
    {children}
  </Text>
);

const { ACCENT, INK, SOFT } = look;
/**
 * Shared by the seam of the filled coasters and the border of the empty one, so that both look
 * alike.
 */
const DASHES = 'rgba(120, 96, 70, 0.35)';
/**
 * The order in the style arrays matters. The empty coaster merges `empty` after `coaster`, so its
 * side padding of 2 replaces 11 and leaves 118 - 2 × 2 - 2 × 1 = 112 points for its text.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', marginTop: 8 },
  drink: { width: 128, paddingLeft: 10, paddingRight: 4, alignItems: 'center' },
  name: { fontSize: 13, lineHeight: 18, fontWeight: 'bold', color: INK },
  track: {
    width: 84,
    height: 3,
    marginTop: 2,
    marginBottom: 3,
    borderRadius: 2,
    backgroundColor: 'rgba(108, 32, 245, 0.16)',
  },
  level: { height: 3, borderRadius: 2, backgroundColor: ACCENT },
  hint: { fontSize: 11, lineHeight: 15, textAlign: 'center', color: '#5f6475' },
  strip: { flex: 1 },
  coasters: { gap: 8, paddingLeft: 4, paddingRight: 15 },
  coaster: { width: 118, height: 122, paddingVertical: 10, paddingHorizontal: 11, borderRadius: 10 },
  cream: { backgroundColor: '#FFFDF9' },
  lilac: { backgroundColor: '#F6F0FF' },
  seam: {
    position: 'absolute',
    top: 4,
    right: 4,
    bottom: 4,
    left: 4,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: DASHES,
    borderRadius: 7,
  },
  empty: {
    paddingHorizontal: 2,
    alignItems: 'center',
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: DASHES,
  },
  kind: { fontSize: 11, lineHeight: 16, color: SOFT },
  mark: { fontSize: 14, lineHeight: 20, color: ACCENT },
  title: { fontSize: 14, lineHeight: 20, fontWeight: 'bold', color: INK },
  words: { fontSize: 12, lineHeight: 16, color: SOFT },
  plus: { marginVertical: 7, fontSize: 20, lineHeight: 24, color: ACCENT },
  centred: { textAlign: 'center' },
});
