/*
 * Shows the conversation in one of two ways. The current one merges messages, results and the
 * agent's state into a timeline and draws it in an inverted list, where offset 0 is the newest
 * entry; an older one is a plain scroll view of text. When the timeline changes, the list either
 * jumps to the newest entry or, if the member has scrolled away, offers a button that leads there.
 * The kind of a timeline item decides which component draws it, and a banner stands before the
 * first one.
 */
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import {
  FlatList,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  StyleSheet,
  Text,
  View,
} from 'react-native';
import icon from '../../image/agent_terminal_icon.png';
import { useUpsideDown } from '../../platform/upsideDown';
import { ChatLatestButton } from '../../ui/ChatLatestButton';
import { Picture } from '../../ui/Picture';
import { Candidate } from './Candidate';
import { HostRow } from './HostRow';
import { look, REPLY_FONTS } from './look';
import { ReactionSummary, Reply } from './Reply';
import { Result } from './Result';
import { type LegacyMessage, venueOf } from './screenState';
import { type Terminal, useScreen, useView } from './terminal';
import type { TerminalMessage } from './view/messages';
import { buildConversationTimeline, type TimelineItem } from './view/timeline';
import { plainWords } from './words';

/** Within this distance from the newest message, the list follows new ones. */
const NEAR = 80;
/**
 * A single shared object, because renderItem recognises the banner by identity to leave out its
 * top padding. A copy of it would be treated as an ordinary item. Its key must differ from those
 * of the timeline.
 */
const BANNER = { type: 'banner', key: 'history-banner' } as const;

/** Shows the current conversation or, read-only, an older one. */
export function History({ terminal }: { terminal: Terminal }) {
  // An empty array is truthy too, so it shows an empty old conversation and not the current one.
  // Only a falsy value leads back.
  const legacy = useScreen(terminal, (state) => state.legacyHistory);
  return legacy ? <Legacy messages={legacy} /> : <Current terminal={terminal} />;
}

/**
 * Owns the scroll position and the button for the latest message. Both are lost when an older
 * conversation replaces this component, so on return the list starts at the newest entry again.
 */
function Current({ terminal }: { terminal: Terminal }) {
  const list = useRef<FlatList>(null);
  // A ref and not state, since it changes while scrolling and nothing drawn depends on it
  // directly. It starts as true so that the first effect scrolls to the newest entry.
  const isNear = useRef(true);
  const [showLatest, setShowLatest] = useState(false);
  // The selector gets messages and results from the view but fetches the agent's state from the
  // terminal at the moment it runs.
  const timeline = useView(terminal, ({ messages, results }) =>
    buildConversationTimeline(terminal.get().groupAgentState, messages, results),
  );
  // An inverted list puts index 0 at the bottom, so [a, b, c] becomes [c, b, a, BANNER] and the
  // banner ends up on top. The inner copy is needed because reverse changes its array in place and
  // would turn the shared timeline around.
  const newestFirst = useMemo(() => [...[...timeline].reverse(), BANNER], [timeline]);
  useUpsideDown(list, newestFirst);

  // The end of the conversation is offset 0 here. The empty dependency list keeps the function the
  // same between renders; otherwise the effect below would run after each render and not just for
  // a new timeline.
  const scrollToEnd = useCallback((animated: boolean) => {
    list.current?.scrollToOffset({ offset: 0, animated });
    setShowLatest(false);
  }, []);
  // Also runs once after mounting. New entries move the list without animation if the member is
  // near the newest one; if not, the position stays and the button appears.
  useEffect(() => {
    if (isNear.current) scrollToEnd(false);
    else setShowLatest(true);
  }, [timeline, scrollToEnd]);

  // In the inverted list y is the distance from the newest entry: 80 still counts as near, 81
  // doesn't. Coming near hides the button, but scrolling away doesn't show it; that takes a change
  // of the timeline.
  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    isNear.current = nativeEvent.contentOffset.y <= NEAR;
    if (isNear.current) setShowLatest(false);
  };
  return (
    <View style={styles.page}>
      <FlatList
        ref={list}
        inverted
        data={newestFirst}
        keyExtractor={({ key }) => key}
        renderItem={({ item }) => (
          <View style={item !== BANNER && styles.item}>
            <Item terminal={terminal} item={item} />
          </View>
        )}
        initialNumToRender={6}
        maxToRenderPerBatch={4}
        windowSize={5}
        scrollEventThrottle={80}
        contentContainerStyle={styles.list}
        onScroll={onScroll}
      />
      <ChatLatestButton visible={showLatest} onPress={() => scrollToEnd(true)} />
    </View>
  );
}

/**
 * Picks the component by the item's type. The default branch stands for the banner, so a new type
 * of timeline item needs its own case, or it will be drawn as a second banner.
 */
function Item({ terminal, item }: { terminal: Terminal; item: TimelineItem | typeof BANNER }) {
  switch (item.type) {
    case 'message':
      return <Message terminal={terminal} message={item.message} />;
    // Activities are drawn as small text beside a thin line with a dot, without a bubble.
    case 'activity':
      return (
        <View style={styles.activity}>
          <View style={styles.line} />
          <View style={styles.dot} />
          <Text selectable style={styles.activityText}>
            {item.text}
          </Text>
        </View>
      );
    case 'candidate':
      return <Candidate terminal={terminal} candidate={item.candidate} />;
    case 'project_result':
      return <Result terminal={terminal} result={item.result} />;
    default:
      return <Banner terminal={terminal} />;
  }
}

/**
 * An empty string means that nothing is shown, while a status absent from this table falls back to
 * '等待确认'. The lookup therefore has to use `??`: with `||` a confirmed message would also get the
 * fallback.
 */
const DELIVERY: Record<string, string> = { confirmed: '', sending: '发送中…', accepted: '已接收' };

/**
 * The member's own text is printed as it is, on the right and with its delivery state. Anything
 * else goes into a bubble beside the host's icon, where Reply draws the text, and an error differs
 * just in the bubble's colours.
 */
function Message({ terminal, message }: { terminal: Terminal; message: TerminalMessage }) {
  const { sender, kind, text, status } = message;
  if (sender === 'user') {
    const delivery = DELIVERY[status] ?? '等待确认';
    return (
      <View style={styles.own}>
        <View style={[styles.bubble, styles.ownBubble]}>
          <Text selectable style={[styles.text, REPLY_FONTS.standard]}>
            {text}
          </Text>
        </View>
        {delivery ? <Text style={styles.delivery}>{delivery}</Text> : null}
      </View>
    );
  }
  return (
    <HostRow>
      <View style={[styles.bubble, kind === 'error' && styles.failed]}>
        <Reply terminal={terminal} message={message} style={REPLY_FONTS.standard} inBubble />
        <ReactionSummary terminal={terminal} message={message} />
      </View>
    </HostRow>
  );
}

/**
 * The venue supplies both the words and the day or night look. The night styles come second in
 * their arrays, so they override the colours and leave the sizes alone.
 */
function Banner({ terminal }: { terminal: Terminal }) {
  const { isNight, eyebrow, title, subtitle } = useScreen(terminal, venueOf);
  return (
    <View style={styles.top}>
      <View style={[styles.banner, isNight && styles.night]}>
        <View style={styles.bannerWords}>
          <Text style={[styles.eyebrow, isNight && styles.gold]}>{eyebrow}</Text>
          <Text style={[styles.bannerTitle, isNight && styles.white]}>{title}</Text>
          <Text style={[styles.subtitle, isNight && styles.pale]}>{subtitle}</Text>
        </View>
        <Picture source={icon} label="" style={styles.icon} />
      </View>
      <View style={styles.pill}>
        <Text style={styles.pillText}>本次小馆对话</Text>
      </View>
    </View>
  );
}

/**
 * Draws the messages in the order of the array, with no inversion and no following. A message
 * without an id uses its index as the key, which will do as long as the list isn't reordered.
 * Member text stays as written; other text passes through plainWords, with a missing one taken as
 * ''.
 */
const Legacy = ({ messages }: { messages: readonly LegacyMessage[] }) => (
  <ScrollView style={styles.page} contentContainerStyle={styles.legacy}>
    {messages.map(({ message_id, role, text }, index) => (
      <View key={message_id ?? index} style={styles.old}>
        <Text style={styles.delivery}>{role === 'user' ? '你' : '智能体'}</Text>
        <Text selectable style={[styles.text, REPLY_FONTS.standard]}>
          {role === 'user' ? text : plainWords(text ?? '')}
        </Text>
      </View>
    ))}
  </ScrollView>
);

const { INK, LILAC, SOFT } = look;
/**
 * Activities line up with the host's rows: their padding of 43 is the icon's 34 plus the gap of 9
 * in HostRow. The dot (left 14, width 5) and the line (left 16, width 1) share the centre 16.5, so
 * move them together.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  /** The list is inverted, so its end is the top. Few messages therefore start at the top. */
  list: { flexGrow: 1, justifyContent: 'flex-end', paddingHorizontal: 15, paddingVertical: 14 },
  // No `gap` in the list: if the edge of the part to be drawn falls into one, the list view draws all rows.
  item: { paddingTop: 12 },
  own: { alignItems: 'flex-end', paddingLeft: 60 },
  bubble: {
    maxWidth: '100%',
    paddingVertical: 10,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderColor: '#F0E8DD',
    borderRadius: 10,
    backgroundColor: '#ffffff',
  },
  ownBubble: { borderColor: LILAC, backgroundColor: LILAC },
  failed: { borderColor: '#F8DAD6', backgroundColor: '#FFF1F0' },
  text: { color: INK },
  delivery: { marginTop: 4, fontSize: 12, lineHeight: 17, color: SOFT },
  activity: { paddingLeft: 43, marginVertical: -6, minHeight: 20, justifyContent: 'center' },
  line: {
    position: 'absolute',
    left: 16,
    top: -4,
    bottom: -4,
    width: 1,
    backgroundColor: '#E1D3F8',
  },
  dot: {
    position: 'absolute',
    left: 14,
    width: 5,
    height: 5,
    borderRadius: 3,
    backgroundColor: '#C9B5E3',
  },
  activityText: { fontSize: 13, lineHeight: 20, color: SOFT },
  top: { gap: 14, alignItems: 'center' },
  banner: {
    width: '100%',
    padding: 15,
    flexDirection: 'row',
    gap: 12,
    borderRadius: 10,
    backgroundColor: '#F5E6D3',
  },
  night: { backgroundColor: '#2B2140' },
  bannerWords: { flex: 1, gap: 4 },
  eyebrow: { fontSize: 11, lineHeight: 16, color: '#8A5F22' },
  gold: { color: '#F0C987' },
  bannerTitle: { fontSize: 16, lineHeight: 22, fontWeight: 'bold', color: INK },
  white: { color: '#ffffff' },
  subtitle: { fontSize: 13, lineHeight: 20, color: '#5E5140' },
  pale: { color: '#CFC4E2' },
  icon: { width: 40, height: 40, borderRadius: 10 },
  pill: { paddingVertical: 4, paddingHorizontal: 12, borderRadius: 12, backgroundColor: '#F0E6D8' },
  pillText: { fontSize: 12, lineHeight: 17, color: '#6E5F4B' },
  legacy: { paddingHorizontal: 15, paddingVertical: 14, gap: 10 },
  old: { padding: 12, borderRadius: 18, backgroundColor: '#ffffff' },
});
