/*
 * Holds two alert dialogs about cups, one that asks for a confirmation and one that offers a
 * membership. Each stays mounted as a component but renders nothing until its field in the screen
 * state is set, and closing means clearing that field again. Both hand their words and buttons to
 * a shared frame, which draws a glass in the colours of the current venue above them. The fill of
 * that glass carries the message: full before a cup is poured, empty when the free one is used up.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Layer } from '../../ui/layers/Layer';
import { Touch } from '../../ui/Touch';
import { confirmationOf, confirmCup } from './cups';
import { drinkOf } from './drinks';
import { Glass } from './Glass';
import { colorsOf, look } from './look';
import { venueOf } from './screenState';
import { type Terminal, useScreen } from './terminal';

/** Asks before a cup is poured. */
export function CupConfirmation({ terminal }: { terminal: Terminal }) {
  // This field is both the switch and the subject: null means closed, and another value tells
  // confirmationOf which question to ask.
  const kind = useScreen(terminal, (state) => state.chatAccessConfirm);
  // Read before the early return, because React needs the same hooks in the same order on each
  // render, whether the dialog is open or not.
  const snapshot = useScreen(terminal, (state) => state.groupAgentState.chatAccess.snapshot);
  // Shared by the cancel button and the layer's own request to close, so both leave the same state
  // behind.
  const close = () => terminal.set({ chatAccessConfirm: null });
  if (!kind) return null;
  // The wording depends on the kind and on the chat access snapshot. `more` may be empty, and then
  // its paragraph is left out.
  const { title, body, more, cancel, confirm } = confirmationOf(kind, snapshot);
  return (
    <Dialog terminal={terminal} title={title} percent={100} onClose={close}>
      <Text style={styles.body}>{body}</Text>
      {more ? <Text style={styles.body}>{more}</Text> : null}
      <Buttons>
        <Choice title={cancel} onPress={close} />
        <Choice title={confirm} color={look.ACCENT} onPress={() => confirmCup(terminal)} />
      </Buttons>
    </Dialog>
  );
}

/**
 * Plan name and the extra cups it gives per day. The name is also the React key of its row, so it
 * must stay unique. The free daily cup isn't counted here; the note below the list adds it.
 */
const PLANS = [
  ['月卡', 3],
  ['季卡', 5],
  ['年卡', 10],
] as const;

/** Offers the membership when the day's free cup has been used. */
export function MembershipOffer({ terminal }: { terminal: Terminal }) {
  const visible = useScreen(terminal, (state) => state.vipModalVisible);
  // Used by both the refusing button and the layer's close request.
  const close = () => terminal.set({ vipModalVisible: false });
  if (!visible) return null;
  return (
    <Dialog terminal={terminal} title="今天的赠饮已经喝完" percent={0} onClose={close}>
      <Text style={styles.body}>普通聊天一直开放。开通会员后，每天还能多开几杯畅聊。</Text>
      <View role="list" aria-label="会员每日畅聊权益" style={styles.plans}>
        {PLANS.map(([plan, cups], index) => (
          <View
            key={plan}
            role="listitem"
            aria-label={`${plan}每天额外${cups}杯`}
            style={[styles.plan, index > 0 && styles.line]}
          >
            <Text style={styles.planName}>{plan}</Text>
            <Text style={styles.cups}>每天额外 {cups} 杯</Text>
          </View>
        ))}
      </View>
      <Text style={styles.note}>另有每天 1 杯赠饮；每杯畅聊 30 分钟，喝完还有 5 分钟余韵。</Text>
      <Buttons>
        <Choice title="继续普通聊天" onPress={close} />
        <Choice title="查看会员" color={GOLD} onPress={terminal.openMembership} />
      </Buttons>
    </Dialog>
  );
}

/**
 * The frame's input. Visibility isn't part of it: the caller mounts the dialog only while it
 * should be seen.
 */
interface DialogProps {
  terminal: Terminal;
  /**
   * Serves twice, as the label of the layer and as the visible heading.
   */
  title: string;
  /** How full the glass above the words is. */
  percent: number;
  /**
   * Called when the layer asks to be closed. The frame doesn't hide itself, so the caller has to
   * change the state that mounts it.
   */
  onClose: () => void;
  children: ReactNode;
}

/**
 * Looks up the venue and the chosen drink itself, so the callers pass no colours. The layer is
 * visible as long as this component is mounted.
 */
function Dialog({ terminal, title, percent, onClose, children }: DialogProps) {
  const { isNight } = useScreen(terminal, venueOf);
  const drinkKey = useScreen(terminal, (state) => state.drinkKey);
  const { table, edge } = colorsOf(isNight);
  return (
    <Layer visible kind="alert" label={title} onRequestClose={onClose}>
      <View style={styles.card}>
        <View style={[styles.scene, { backgroundColor: table }]}>
          <View style={[styles.moon, { backgroundColor: edge }]} />
          <View style={[styles.counter, { backgroundColor: edge }]} />
          <Glass drink={drinkOf(isNight, drinkKey)} percent={percent} scale={1.1} />
        </View>
        <Text role="heading" aria-level={2} style={styles.title}>
          {title}
        </Text>
        {children}
      </View>
    </Layer>
  );
}

/**
 * Puts the choices side by side. Each choice has flex 1, so two of them split the 300 points of
 * the card into halves.
 */
const Buttons = ({ children }: { children: ReactNode }) => <View style={styles.buttons}>{children}</View>;

/**
 * Passing a colour does more than tint the text: it also makes it bold and draws the dividing line
 * on the left. It therefore belongs on the second button, not the first.
 */
const Choice = ({ title, color, onPress }: { title: string; color?: string; onPress: () => void }) => (
  <Touch style={[styles.choice, color ? styles.second : undefined]} onPress={onPress}>
    <Text style={[styles.choiceText, color ? { color, fontWeight: 'bold' } : undefined]}>{title}</Text>
  </Touch>
);

/**
 * Declared below the components that use it, which works because they read it when they render,
 * after the module has finished loading.
 */
const GOLD = '#8A5F22';
const LINE = '#ECE8EF';
/**
 * The card clips its content, which rounds the upper corners of the scene. The glass box ends 10
 * points above the scene's lower edge and the counter is 16 high, so the glass stands 6 points
 * into the counter.
 */
const styles = StyleSheet.create({
  card: { width: 300, borderRadius: 12, overflow: 'hidden', backgroundColor: '#ffffff' },
  scene: { height: 114, alignItems: 'center', justifyContent: 'flex-end', paddingBottom: 10 },
  moon: { position: 'absolute', bottom: 0, width: 100, height: 100, borderRadius: 50, opacity: 0.5 },
  counter: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 16 },
  title: {
    marginTop: 18,
    marginBottom: 8,
    fontSize: 17,
    lineHeight: 24,
    fontWeight: 'bold',
    textAlign: 'center',
    color: look.INK,
  },
  body: { paddingHorizontal: 22, paddingBottom: 6, fontSize: 15, lineHeight: 23, color: '#3d4150' },
  plans: { marginTop: 6, marginHorizontal: 22, borderRadius: 8, backgroundColor: '#FCF5E9' },
  plan: { height: 40, paddingHorizontal: 14, flexDirection: 'row', alignItems: 'center' },
  line: { borderTopWidth: 1, borderTopColor: '#F0E4CF' },
  planName: { flex: 1, fontSize: 15, lineHeight: 20, fontWeight: 'bold', color: look.INK },
  cups: { fontSize: 14, lineHeight: 20, color: GOLD },
  note: { marginTop: 10, paddingHorizontal: 22, fontSize: 12, lineHeight: 18, color: look.SOFT },
  buttons: { marginTop: 16, flexDirection: 'row', borderTopWidth: 1, borderTopColor: LINE },
  choice: { flex: 1, height: 50, alignItems: 'center', justifyContent: 'center' },
  second: { borderLeftWidth: 1, borderLeftColor: LINE },
  choiceText: { fontSize: 16, lineHeight: 22, color: look.SOFT },
});
