/*
 * Draws the venue behind the conversation and a status line on top of it. The scene lays the night
 * picture over the day picture and fades its opacity when the venue changes. The line turns the
 * presence from the view into text, into three pulsing dots when there is no detail to tell, or
 * into nothing after a failure. The animated values live in state, so that they outlast renders.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, Text, View } from 'react-native';
import day from '../../image/venue_day.png';
import night from '../../image/venue_night.png';
import { motionReduced, nativeDriver } from '../../platform/motion';
import { Picture } from '../../ui/Picture';
import { look } from './look';
import { venueOf } from './screenState';
import { type Terminal, useScreen, useView } from './terminal';
import type { PresenceStatus } from './view/presence';
import { hasFailed } from './view/status';

/** The picture of the host behind the counter, by day or by night. */
export function HostScene({ terminal }: { terminal: Terminal }) {
  // Decides both which picture must be loaded and where the fade ends.
  const { isNight } = useScreen(terminal, venueOf);
  // Created once by the initialiser. It starts at its target, so opening the terminal at night
  // shows the night at once without a fade.
  const [dark] = useState(() => new Animated.Value(isNight ? 1 : 0));
  // The other picture is fetched only when it is needed.
  const [seen, setSeen] = useState({ day: !isNight, night: isNight });
  // Setting state while rendering makes React render again straight away, before the fade effect
  // runs. It can't loop, as both flags are true afterwards and never go back. Starting by day,
  // {day: true, night: false} becomes true for both at the first nightfall.
  if (!seen[isNight ? 'night' : 'day']) setSeen({ day: true, night: true });
  // With reduced motion the duration is 0, so the value still reaches its target but without a
  // visible fade. A change during a fade goes on from the current opacity.
  useEffect(() => {
    const duration = motionReduced() ? 0 : 400;
    Animated.timing(dark, { toValue: isNight ? 1 : 0, duration, useNativeDriver: nativeDriver }).start();
  }, [isNight, dark]);
  return (
    <View aria-hidden style={styles.scene}>
      {seen.day ? <Picture source={day} style={styles.picture} /> : null}
      {seen.night ? (
        <Animated.View style={[StyleSheet.absoluteFill, { opacity: dark }]}>
          <Picture source={night} style={styles.picture} />
        </Animated.View>
      ) : null}
    </View>
  );
}

/**
 * Written without full stops, ellipses or spaces, because isThinking strips those from the text
 * before it compares: '正在思考…' matches '正在思考'. The comma '，' isn't stripped and must be present.
 */
const THINKING = ['正在处理', '已收到，正在处理', '正在思考', '已收到，正在思考'];

/** Whether the host thinks without any detail to show. */
export const isThinking = ({ kind, text }: PresenceStatus) =>
  kind === 'progress' && THINKING.includes(text.replace(/[.。…\s]/g, ''));

/** A line about what the host is doing. With the sheet up it is opaque, or the sheet's edge would show through. */
export function PresenceLine({ terminal, solid }: { terminal: Terminal; solid: boolean }) {
  const presence = useView(terminal, (view) => view.presence);
  const isTyping = useScreen(terminal, ({ inputText }) => inputText !== '');
  const failed = useView(terminal, (view) => hasFailed(view.status));
  // Comes after the hooks, which have to run in each render.
  if (failed) return null;
  // A nested style array, which React Native flattens; a false `solid` adds nothing.
  const line = [styles.line, solid && styles.solid];
  if (isThinking(presence))
    return (
      <View role="status" aria-label="已收到，正在思考" style={[line, styles.thinking]}>
        <Text style={styles.text}>已收到</Text>
        <ThinkingDots />
      </View>
    );
  // A topic is held to one line and other kinds may wrap. The note that the host is listening
  // replaces the text just while idle, so typing doesn't hide real progress.
  const { kind, text } = presence;
  return (
    <View role="status" style={line}>
      <Text numberOfLines={kind === 'topic' ? 1 : undefined} style={styles.text}>
        {kind === 'idle' && isTyping ? '正在认真听你说' : text}
      </Text>
    </View>
  );
}

/**
 * One value drives the three dots, so they can't drift apart. It runs from 0 to 3 in 1500 ms,
 * which gives each dot 500 ms until the next one peaks.
 */
function ThinkingDots() {
  const [pulse] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const motion = Animated.loop(
      Animated.timing(pulse, {
        toValue: 3,
        duration: 1500,
        easing: Easing.linear,
        useNativeDriver: nativeDriver,
      }),
    );
    motion.start();
    // A loop has no end of its own and must be stopped on unmount.
    return () => motion.stop();
  }, [pulse]);
  return (
    <View aria-hidden style={styles.dots}>
      {[0, 1, 2].map((dot) => {
        // Dot 0 gets [1, 0.32, 0.32, 1] and dot 1 gets [0.32, 1, 0.32, 0.32]. Since 3 % 3 is 0,
        // the opacities at 3 equal those at 0 and the loop restarts without a jump.
        const outputRange = [0, 1, 2, 3].map((at) => (at % 3 === dot ? 1 : 0.32));
        const opacity = pulse.interpolate({ inputRange: [0, 1, 2, 3], outputRange });
        return <Animated.View key={dot} style={[styles.dot, { opacity }]} />;
      })}
    </View>
  );
}

/**
 * The scene is 18% higher than its parent and is pinned to the top, so the surplus reaches out
 * below.
 */
const styles = StyleSheet.create({
  scene: { position: 'absolute', top: 0, left: 0, right: 0, height: '118%' },
  picture: { width: '100%', height: '100%' },
  line: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    minHeight: 23,
    paddingVertical: 4,
    paddingHorizontal: 15,
    backgroundColor: 'rgba(36, 27, 50, 0.72)',
  },
  solid: { backgroundColor: look.DARK },
  thinking: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  text: { fontSize: 10, lineHeight: 15, color: '#FFF6E9' },
  dots: { flexDirection: 'row', gap: 4 },
  dot: { width: 4, height: 4, borderRadius: 2, backgroundColor: '#F4E4CB' },
});
