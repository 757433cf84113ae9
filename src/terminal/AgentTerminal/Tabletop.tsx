/*
 * Draws the member's table in one of three forms: collapsed, a single line while the keyboard is
 * open, or full. The form follows from tabletopCollapsed and keyboardVisible in the terminal's
 * state. The parts hold no state themselves: a press sets a value on the terminal or calls a
 * function from cups, and the new state selects what is drawn next. The collapsed and the full
 * form both take their texts about the cup from useCup, so they can't disagree about the skills.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { Touch } from '../../ui/Touch';
import { Coasters } from './Coasters';
import { requestCup, retryCup } from './cups';
import { drinkOf, menuOf } from './drinks';
import { colorsOf, isLow, LEAST_HEIGHT, look } from './look';
import { Skills } from './Skills';
import { venueOf } from './screenState';
import { TextLink } from './TextLink';
import { type Terminal, useScreen, useView } from './terminal';
import { useCup } from './useCup';

interface PartProps {
  terminal: Terminal;
  isNight: boolean;
}

/** The member's place at the bar: the cup, the skills that it opens, and coasters with what was found. */
export function Tabletop({ terminal }: { terminal: Terminal }) {
  const { isNight } = useScreen(terminal, venueOf);
  const isCollapsed = useScreen(terminal, (state) => state.tabletopCollapsed);
  const isTyping = useScreen(terminal, (state) => state.keyboardVisible);
  const { height } = useWindowDimensions();
  const { table, edge } = colorsOf(isNight);
  // Handed to all three forms, so the colour and the top edge stay the same when the form changes.
  const ground = [styles.table, { backgroundColor: table, borderTopColor: edge }];
  // Collapsed is tested before typing, so opening the keyboard leaves a collapsed table as it is.
  // The hooks above have to stay ahead of these returns, because React needs the same hooks in the
  // same order at each render.
  if (isCollapsed)
    return (
      <View testID="agent-tabletop-collapsed" style={ground}>
        <Collapsed terminal={terminal} isNight={isNight} />
      </View>
    );
  if (isTyping) return <Aside terminal={terminal} isNight={isNight} style={ground} />;
  const content = <Full terminal={terminal} isNight={isNight} />;
  // On a low screen the table scrolls and takes at most 36% of the window: a height of 600 allows
  // 216. The hook for the window size draws this again when the window changes. flexGrow 0 in the
  // low style keeps a short table from filling space that it doesn't need.
  return isLow || height < LEAST_HEIGHT ? (
    <ScrollView style={[ground, styles.low, { maxHeight: height * 0.36 }]}>{content}</ScrollView>
  ) : (
    <View style={ground}>{content}</View>
  );
}

/**
 * Shows the short timeLine in place of the title, balance and button, so a cup can't be ordered
 * until the table is unfolded.
 */
function Collapsed({ terminal, isNight }: PartProps) {
  const { timeLine, skills } = useCup(terminal);
  // Undefined as long as the member has said nothing; the line is then left out, as it is for an
  // empty text.
  const said = useView(terminal, ({ bar }) => bar.latestUser?.text);
  return (
    <>
      <Head title="你的吧台 · 已收起">
        <TextLink
          title="展开 ↗"
          label="展开吧台"
          onPress={() => terminal.set({ tabletopCollapsed: false })}
        />
      </Head>
      {said ? (
        <Text numberOfLines={2} style={styles.said}>
          你刚才说 · {said}
        </Text>
      ) : null}
      <Text style={styles.time}>{timeLine}</Text>
      <Skills terminal={terminal} skills={skills} isNight={isNight} compact />
    </>
  );
}

/**
 * Has no head and no buttons, so the table can neither be folded nor the menu opened while the
 * member is typing.
 */
function Aside({ terminal, isNight, style }: PartProps & { style: object }) {
  const { icon, name } = drinkOf(
    isNight,
    useScreen(terminal, (state) => state.drinkKey),
  );
  return (
    <View style={style}>
      <Text numberOfLines={1} style={styles.said}>{`${icon} ${name} · 杯子和杯垫还在你手边`}</Text>
    </View>
  );
}

/**
 * The menu and the coasters take turns in the same place, while the head and the cup panel stay.
 * The menu can also open without a press here: afterStart sets drinkMenuOpen when the service
 * rejects the drink.
 */
function Full({ terminal, isNight }: PartProps) {
  const isMenuOpen = useScreen(terminal, (state) => state.drinkMenuOpen);
  const { set } = terminal;
  // Folding the table closes the menu in the same change. Otherwise the menu would still be open
  // when the table is unfolded.
  return (
    <>
      <Head title="你的吧台 · 慢慢坐一会儿">
        <TextLink
          title={isMenuOpen ? '收起菜单' : '换一杯 ↗'}
          onPress={() => set({ drinkMenuOpen: !isMenuOpen })}
        />
        <Touch
          label="收起吧台"
          hitSlop={{ top: 12, bottom: 12, left: 8, right: 8 }}
          style={styles.fold}
          onPress={() => set({ tabletopCollapsed: true, drinkMenuOpen: false })}
        >
          <Text style={styles.link}>收起</Text>
          <Text style={[styles.link, styles.down]}>﹀</Text>
        </Touch>
      </Head>
      <Access terminal={terminal} isNight={isNight} />
      {isMenuOpen ? (
        <Menu terminal={terminal} isNight={isNight} />
      ) : (
        <Coasters terminal={terminal} isNight={isNight} />
      )}
    </>
  );
}

/**
 * Draws the panel of the cup, a message about a failed synchronisation, or nothing.
 */
function Access({ terminal, isNight }: PartProps) {
  const cup = useCup(terminal);
  const panel = [styles.panel, { backgroundColor: colorsOf(isNight).panel }];
  // Has to come before the test of available: syncFailed is only true while available is false, so
  // in the other order this message would never show.
  if (cup.syncFailed)
    return (
      <View style={panel}>
        <Text style={styles.title}>畅聊状态暂时未同步</Text>
        <Text style={styles.small}>普通聊天照常，可以稍后重试。</Text>
        <TextLink
          title="重新同步"
          label="重新同步畅聊状态"
          onPress={() => void terminal.facade.refreshChatAccess('manual_retry')}
        />
      </View>
    );
  // Reached without an error status, for example before a first answer. The panel would have no
  // balance or skills to show yet.
  if (!cup.available) return null;
  // The button doesn't order anything by itself: requestCup opens a question, and confirmCup sends
  // the order after it. canRetry requires a pending operation, which also disables the button, so
  // at that point the link is the way to send the order again.
  return (
    <View style={panel}>
      <View style={styles.row}>
        <View style={styles.words}>
          <Text style={styles.title}>{cup.title}</Text>
          <Text style={styles.small}>{cup.balance}</Text>
        </View>
        <Touch
          label={cup.button}
          disabled={cup.busy}
          hitSlop={6}
          style={[styles.button, cup.busy && styles.busy]}
          onPress={() => requestCup(terminal)}
        >
          <Text style={styles.buttonText}>{cup.button}</Text>
        </Touch>
      </View>
      <View style={isLow && styles.wide}>
        <Skills terminal={terminal} skills={cup.skills} isNight={isNight} compact={isLow} />
      </View>
      <Text style={styles.small}>{cup.hint}</Text>
      {cup.canRetry ? (
        <TextLink title="结果未确认，使用同一次操作重试" onPress={() => retryCup(terminal)} />
      ) : null}
    </View>
  );
}

/**
 * Choosing a drink stores its key and closes the menu in one change, which brings the coasters
 * back. The key goes to the service later, when confirmCup starts a session.
 */
function Menu({ terminal, isNight }: PartProps) {
  // Compared by identity with the entries of menuOf below. drinkOf therefore has to return the
  // very object from that list; an equal copy would leave no row marked.
  const chosen = drinkOf(
    isNight,
    useScreen(terminal, (state) => state.drinkKey),
  );
  return (
    <View style={[styles.menu, { backgroundColor: colorsOf(isNight).panel }]}>
      {menuOf(isNight).map((drink, index) => (
        <Touch
          key={drink.key}
          label={`选择${drink.name}`}
          selected={drink === chosen}
          style={[styles.drink, index > 0 && styles.line, drink === chosen && styles.chosen]}
          onPress={() => terminal.set({ drinkKey: drink.key, drinkMenuOpen: false })}
        >
          <Text style={styles.icon}>{drink.icon}</Text>
          <Text style={styles.name}>{drink.name}</Text>
          <Text style={[styles.small, drink === chosen && styles.link]}>{drink.flavour}</Text>
          <Text style={styles.check}>{drink === chosen ? '✓' : ''}</Text>
        </Touch>
      ))}
    </View>
  );
}

/**
 * The title takes the free width and is cut to one line, which pushes the links to the right edge
 * and keeps the head at one height.
 */
const Head = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={styles.head}>
    <Text numberOfLines={1} style={styles.heading}>
      {title}
    </Text>
    {children}
  </View>
);

const { ACCENT, INK, LILAC, SOFT } = look;
/**
 * The negative margin of wide cancels the panel's horizontal padding of 12, and the compact row in
 * Skills adds 12 inside its scrolling content. The first pill thus lines up with the titles above,
 * yet the row can scroll to the panel's edge. These three numbers have to change together.
 */
const styles = StyleSheet.create({
  table: { paddingTop: 9, paddingBottom: 6, borderTopWidth: 3 },
  low: { flexGrow: 0 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 18, paddingHorizontal: 15, paddingBottom: 7 },
  heading: { flex: 1, fontSize: 14, lineHeight: 20, fontWeight: 'bold', color: INK },
  link: { fontSize: 14, lineHeight: 20, color: ACCENT },
  fold: { flexDirection: 'row', gap: 3 },
  down: { fontSize: 12, top: 5 },
  said: { paddingHorizontal: 15, fontSize: 13, lineHeight: 19, color: SOFT },
  time: {
    paddingHorizontal: 15,
    paddingTop: 2,
    paddingBottom: 8,
    fontSize: 13,
    lineHeight: 19,
    fontWeight: 'bold',
    color: INK,
  },
  panel: { marginHorizontal: 15, paddingVertical: 8, paddingHorizontal: 12, borderRadius: 10, gap: 6 },
  /** The row scrolls from edge to edge of the panel. */
  wide: { marginHorizontal: -12 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  words: { flex: 1 },
  title: { fontSize: 15, lineHeight: 20, fontWeight: 'bold', color: INK },
  small: { fontSize: 12, lineHeight: 17, color: SOFT },
  button: {
    height: 34,
    paddingHorizontal: 14,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 6,
    backgroundColor: ACCENT,
  },
  busy: { backgroundColor: '#A98BE6' },
  buttonText: { fontSize: 14, lineHeight: 20, fontWeight: 'bold', color: '#ffffff' },
  menu: { marginTop: 10, marginHorizontal: 15, borderRadius: 10, overflow: 'hidden' },
  drink: { height: 40, paddingHorizontal: 12, flexDirection: 'row', alignItems: 'center' },
  line: { borderTopWidth: 1, borderTopColor: 'rgba(104, 109, 128, 0.14)' },
  chosen: { backgroundColor: LILAC },
  icon: { width: 32, fontSize: 19, lineHeight: 26 },
  name: { flex: 1, fontSize: 15, lineHeight: 20, color: INK },
  check: { width: 24, fontSize: 14, lineHeight: 20, textAlign: 'right', color: ACCENT },
});
