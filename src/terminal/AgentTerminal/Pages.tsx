/*
 * Lays full pages over the bar and decides from the screen state which of them are visible.
 * Opening a page means that other code sets a field such as selectedNote, and closing it means
 * that the handler given here resets the field. BarPage supplies the common frame with title,
 * link, notices and toast. The note and the two kinds of card also go through OnTable, which
 * scrolls them above a drawn strip of the counter, while the history is placed in the frame
 * directly.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { statusBarHeight } from '../../platform/device';
import { bottomSafeHeight } from '../../shell/commonUtils/metrics';
import { Layer } from '../../ui/layers/Layer';
import { Touch } from '../../ui/Touch';
import { Candidate } from './Candidate';
import { drinkOf } from './drinks';
import { Glass } from './Glass';
import { History } from './History';
import { colorsOf, isLow, look, REPLY_FONTS } from './look';
import { Notices, Toast } from './Notices';
import { Result } from './Result';
import { venueOf } from './screenState';
import { type Terminal, useScreen, useView } from './terminal';
import { useCup } from './useCup';

/** The pages over the bar: the history, a note, a person, another result. */
export function Pages({ terminal }: { terminal: Terminal }) {
  const note = useScreen(terminal, (state) => state.selectedNote);
  const candidateId = useScreen(terminal, (state) => state.selectedCandidateId);
  const resultId = useScreen(terminal, (state) => state.selectedProjectResultId);
  const font = REPLY_FONTS[useScreen(terminal, (state) => state.replyFontSize)];
  // The state holds just the id, and the card is looked up in the view. If no card has that id,
  // the page is hidden, though the id stays set, so the page shows again when such a card returns.
  // The result below works the same way.
  const candidate = useView(terminal, (view) => view.candidates.find(({ id }) => id === candidateId));
  const result = useView(terminal, (view) => view.projectResults.find(({ id }) => id === resultId));
  const isHistoryOpen = useScreen(terminal, (state) => state.historyOpen);
  // Closing the history must reset legacyHistory along with historyOpen, or the next opening would
  // still have the read-only title.
  const isLegacy = useScreen(terminal, (state) => !!state.legacyHistory);
  const { set } = terminal;
  // Shared by the three pages that show the counter. The history has its own wording.
  const back = '放回台面 ↓';
  return (
    <>
      <BarPage
        terminal={terminal}
        visible={isHistoryOpen}
        title={isLegacy ? '旧聊天记录 · 只读' : '刚才在吧台聊过的'}
        link="回到吧台 ↓"
        onClose={() => set({ historyOpen: false, legacyHistory: null })}
      >
        <History terminal={terminal} />
      </BarPage>
      <BarPage
        terminal={terminal}
        visible={!!note}
        title="刚才记下的"
        link={back}
        onClose={() => set({ selectedNote: null })}
      >
        <OnTable terminal={terminal}>
          <Text selectable style={[styles.note, font]}>
            {note}
          </Text>
        </OnTable>
      </BarPage>
      <BarPage
        terminal={terminal}
        visible={!!candidate}
        title="这张人物杯垫"
        link={back}
        onClose={() => set({ selectedCandidateId: null })}
      >
        <OnTable terminal={terminal}>
          {candidate ? <Candidate terminal={terminal} candidate={candidate} /> : null}
        </OnTable>
      </BarPage>
      <BarPage
        terminal={terminal}
        visible={!!result}
        title={`这张${result?.kindLabel ?? ''}杯垫`}
        link={back}
        onClose={() => set({ selectedProjectResultId: null })}
      >
        <OnTable terminal={terminal}>
          {result ? <Result terminal={terminal} result={result} /> : null}
        </OnTable>
      </BarPage>
    </>
  );
}

interface BarPageProps {
  terminal: Terminal;
  visible: boolean;
  title: string;
  /**
   * Drawn as given, while the screen reader's label leaves out the ' ↓' at its end.
   */
  link: string;
  /**
   * Called by the link and by the layer's own request to close. It has to clear the state behind
   * `visible`, because the page doesn't hide itself.
   */
  onClose: () => void;
  children: ReactNode;
}

/**
 * Draws the notices and the toast again inside the layer, since the page covers those of the
 * screen below. The children get the space between them and must fill it themselves, as OnTable
 * does with `flex: 1`.
 */
export function BarPage({ terminal, visible, title, link, onClose, children }: BarPageProps) {
  return (
    <Layer visible={visible} kind="page" label={title} onRequestClose={onClose}>
      <View style={styles.page}>
        <View style={styles.head}>
          <Text role="heading" numberOfLines={1} style={styles.title}>
            {title}
          </Text>
          <Touch label={link.replace(' ↓', '')} hitSlop={12} onPress={onClose}>
            <Text style={styles.link}>{link}</Text>
          </Touch>
        </View>
        <Notices terminal={terminal} />
        {children}
        <Toast terminal={terminal} />
      </View>
    </Layer>
  );
}

/** Shows a strip of the counter below the page, if there is room: the drink and the empty place of the coaster. */
function OnTable({ terminal, children }: { terminal: Terminal; children: ReactNode }) {
  // Day or night decides both the colours of the counter and, together with the drink's key, which
  // drink is in the glass.
  const { isNight } = useScreen(terminal, venueOf);
  const drinkKey = useScreen(terminal, (state) => state.drinkKey);
  const { percent } = useCup(terminal);
  const { table, edge } = colorsOf(isNight);
  // The strip is decoration: it is hidden from screen readers and takes no touches. It lies
  // outside the scroll view, so it stays in place while the content moves.
  return (
    <>
      <ScrollView style={styles.content} contentContainerStyle={styles.inside}>
        {children}
      </ScrollView>
      {isLow ? null : (
        <View
          aria-hidden
          pointerEvents="none"
          style={[styles.table, { backgroundColor: table, borderTopColor: edge }]}
        >
          <Glass drink={drinkOf(isNight, drinkKey)} percent={percent} scale={0.86} />
          <View style={styles.place} />
        </View>
      )}
    </>
  );
}

/**
 * No safe area view is used, so the insets are added by hand. The page is padded by the status
 * bar's height, and the strip grows by the lower inset: with an inset of 34 it is 134 high.
 */
const styles = StyleSheet.create({
  page: { flex: 1, paddingTop: statusBarHeight, backgroundColor: '#FFFAF4' },
  head: { height: 52, paddingHorizontal: 15, flexDirection: 'row', alignItems: 'center', gap: 12 },
  title: { flex: 1, fontSize: 18, lineHeight: 25, fontWeight: 'bold', color: look.INK },
  link: { fontSize: 14, lineHeight: 20, color: look.ACCENT },
  content: { flex: 1 },
  inside: { paddingHorizontal: 15, paddingTop: 8, paddingBottom: 24 },
  note: { color: look.INK },
  table: {
    height: 100 + bottomSafeHeight,
    paddingTop: 8,
    paddingLeft: 46,
    flexDirection: 'row',
    gap: 28,
    borderTopWidth: 3,
  },
  place: {
    width: 118,
    height: 66,
    marginTop: 7,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: 'rgba(120, 96, 70, 0.45)',
    borderRadius: 10,
  },
});
