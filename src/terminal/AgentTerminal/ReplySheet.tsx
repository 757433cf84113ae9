import { LinearGradient } from 'expo-linear-gradient';
import { useEffect, useRef, useState } from 'react';
import { Animated, ScrollView, StyleSheet, Text, View } from 'react-native';
import { clipped } from '../../platform/clipped';
import { look } from './look';
import { Spoken } from './Spoken';
import type { ScreenState } from './screenState';
import { collapsedTop, EXPANDED_TOP } from './sheet';
import { type Terminal, useScreen, useView } from './terminal';
import { useSheet } from './useSheet';
import type { ReplyBar } from './view/bar';

interface ReplySheetProps {
  terminal: Terminal;
  /** Height of the host's scene, on which the sheet lies. */
  height: number;
  onExpand: (expanded: boolean) => void;
}

/** Identifies the reply on the sheet. It doesn't change when the reply is completed, so the scroll place is kept. */
function keyOf({ conversationId, episodeId }: ScreenState['groupAgentState'], { message }: ReplyBar) {
  return `${conversationId ?? ''}:${episodeId ?? ''}:${message?.runId ?? message?.id ?? 'empty'}`;
}

/** The host's latest words. The sheet can be pulled up over the scene to read them all. */
export function ReplySheet({ terminal, height, onExpand }: ReplySheetProps) {
  const bar = useView(terminal, (view) => view.bar);
  const replyKey = useScreen(terminal, ({ groupAgentState }) => keyOf(groupAgentState, bar));
  const filled = !!bar.message || (!!bar.notice && !bar.latestUser);
  const scroller = useRef<ScrollView>(null);
  const [scroll, setScroll] = useState({ key: '', hasMore: false });
  /** A ref and not a state, since only `hasMore` changes what is drawn. */
  const sizes = useRef({ of: '', height: 0, content: 0, offset: 0 });

  const measure = (change: Partial<typeof sizes.current>) => {
    if (sizes.current.of !== replyKey) sizes.current = { of: replyKey, height: 0, content: 0, offset: 0 };
    const size = Object.assign(sizes.current, change);
    const hasMore = size.height > 0 && size.content - size.height - Math.max(0, size.offset) > 8;
    if (scroll.key !== replyKey || scroll.hasMore !== hasMore) setScroll({ key: replyKey, hasMore });
  };

  const sheet = useRef<View>(null);
  const { expansion, expanded, pull, panHandlers, onReplyHeight } = useSheet({
    sheet,
    replyKey,
    filled,
    height,
    getOffset: () => sizes.current.offset,
    onCollapse: () => scroller.current?.scrollTo({ y: 0, animated: false }),
  });
  const onScroll = (offset: number) => {
    measure({ offset });
    // The focus has moved to a button further down.
    if (!expanded && offset > 0) pull(true);
  };

  const isUp = expanded && filled;
  useEffect(() => onExpand(isUp), [isUp, onExpand]);

  const rising = (from: number, to: number) =>
    expansion.interpolate({ inputRange: [0, 1], outputRange: [from, to] });
  const top = height ? rising(collapsedTop(height), EXPANDED_TOP) : '62%';
  return (
    <>
      <Animated.View
        ref={sheet}
        testID="agent-reply-sheet"
        pointerEvents={filled ? 'auto' : 'none'}
        style={[styles.sheet, filled && styles.filled, { top }]}
        {...panHandlers}
      >
        {filled ? (
          <Animated.View pointerEvents="none" style={[styles.handle, { top: rising(7, 17) }]} />
        ) : null}
        <Animated.View style={[styles.body, { paddingTop: rising(PADDING, PADDING_UP) }]}>
          <ScrollView
            key={replyKey}
            ref={scroller}
            testID="agent-reply-scroll"
            keyboardShouldPersistTaps="handled"
            scrollEnabled={expanded}
            bounces={expanded}
            showsVerticalScrollIndicator={expanded}
            scrollEventThrottle={32}
            onLayout={({ nativeEvent }) => measure({ height: nativeEvent.layout.height })}
            onContentSizeChange={(_, content) => measure({ content })}
            onScroll={({ nativeEvent }) => onScroll(nativeEvent.contentOffset.y)}
          >
            {filled ? (
              <Spoken
                terminal={terminal}
                bar={bar}
                selectable={expanded}
                onReplyHeight={(reply) => onReplyHeight(replyKey, PADDING_UP + reply + AIR)}
              />
            ) : null}
          </ScrollView>
        </Animated.View>
      </Animated.View>
      {bar.message && scroll.key === replyKey && scroll.hasMore ? (
        <LinearGradient colors={FADE} pointerEvents="none" style={styles.more}>
          <View role="img" aria-label="向上滑，继续看回复" style={styles.mark}>
            <Text style={styles.markText}>↑</Text>
          </View>
        </LinearGradient>
      ) : null}
    </>
  );
}

/** Above the reply, while the sheet rests and while it is up. */
const PADDING = 16;
const PADDING_UP = 24;
/** Below the reply, so that the fade leaves its last line free. */
const AIR = 12;

const { CREAM, DARK } = look;
/** Fades the lowest line out, so that a cut line looks intended. */
const FADE = ['rgba(255, 251, 244, 0)', CREAM] as const;
const styles = StyleSheet.create({
  sheet: { position: 'absolute', left: 14, right: 14, bottom: 0, ...clipped },
  filled: {
    borderTopLeftRadius: 10,
    borderTopRightRadius: 10,
    backgroundColor: CREAM,
    boxShadow: '0 -2px 14px rgba(32, 20, 60, 0.14)',
  },
  handle: {
    position: 'absolute',
    alignSelf: 'center',
    width: 34,
    height: 4,
    borderRadius: 2,
    backgroundColor: '#DCCFBB',
  },
  body: { flex: 1 },
  more: {
    position: 'absolute',
    left: 14,
    right: 14,
    bottom: 0,
    height: 18,
    alignItems: 'flex-end',
    justifyContent: 'flex-end',
    paddingBottom: 6,
  },
  /** Beside the words, across the sheet's edge. */
  mark: {
    width: 22,
    height: 22,
    marginRight: -5,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 11,
    backgroundColor: DARK,
  },
  markText: { fontSize: 13, lineHeight: 18, color: '#ffffff' },
});
