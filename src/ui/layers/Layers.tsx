/*
 * Draws the open layers in order and carries each from opening to removal. `Layer.tsx` keeps the
 * list; this code follows it and marks at most one layer as the top one, which alone can be
 * touched or focused. Each `Drawn` runs its own animation, handles Back while its page is in
 * front, and takes itself off the list once its closing has ended. Layers of other pages stay
 * mounted but hidden.
 */
import { memo, useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { Animated, Easing, Pressable, StyleSheet, View } from 'react-native';
import { onBack } from '../../platform/backHandler';
import { focusOn } from '../../platform/focus';
import { motionReduced, nativeDriver } from '../../platform/motion';
import { ScreenBoundary } from '../ScreenBoundary';
import { Dialogs } from './Dialogs';
import { layers, type OpenLayer, reach } from './Layer';

/** Renders every open `Layer`, alert and action sheet. */
export default function Layers() {
  // The list must be a new array after a change, or nothing is drawn anew. That is why `turnTo`
  // copies it although only the front page changes.
  const open = useSyncExternalStore(layers.watch, layers.get, layers.get);
  const top = layers.top();
  return (
    <>
      <Dialogs />
      {open.map((layer) => (
        <Drawn key={layer.id} layer={layer} onTop={layer === top} inFront={layers.isInFront(layer)} />
      ))}
    </>
  );
}

interface DrawnProps {
  layer: OpenLayer;
  onTop: boolean;
  inFront: boolean;
}

const Drawn = memo(function Drawn({ layer, onTop, inFront }: DrawnProps) {
  const { kind = 'full', leaving } = layer;
  // Lets the Back handler call the newest functions without registering again each time the owner
  // renders.
  const latest = useRef(layer);
  latest.current = layer;
  const [shown] = useState(() => new Animated.Value(kind === 'full' ? 1 : 0));
  const [height, setHeight] = useState(0);
  const dialog = useRef<View>(null);

  useEffect(() => {
    if (inFront) focusOn(dialog.current);
  }, [inFront]);
  useEffect(() => {
    if (leaving || !inFront) return;
    return onBack((byEscape) => {
      const { onRequestClose, onEscape } = latest.current;
      (byEscape && onEscape ? onEscape : onRequestClose)?.();
    }, 'layer');
  }, [leaving, inFront]);

  // A layer that slides in starts when its height is known.
  const ready = kind === 'full' || kind === 'alert' || height > 0;
  // A sheet closed before it was measured is removed without animation, as is a `full` layer. If a
  // layer is reopened while it closes, the cleanup stops the motion, `finished` is false and the
  // layer stays on the list.
  useEffect(() => {
    if (!ready && !leaving) return;
    const done = () => leaving && layers.remove(layer.id);
    if (kind === 'full' || !ready) return void done();
    const slides = kind !== 'alert';
    const motion = Animated.timing(shown, {
      toValue: leaving ? 0 : 1,
      duration: slides && !leaving ? 220 : 160,
      easing: Easing.bezier(0.2, 0.8, 0.2, 1),
      useNativeDriver: nativeDriver,
    });
    motion.start(({ finished }) => finished && done());
    return () => motion.stop();
  }, [ready, leaving, kind, shown, layer.id]);

  // On failure the layer goes at once, so that it doesn't keep the app covered.
  const content = <ScreenBoundary onFail={() => layers.remove(layer.id)}>{layer.children}</ScreenBoundary>;
  if (kind === 'full') {
    return (
      <View
        ref={dialog}
        tabIndex={-1}
        role="dialog"
        aria-label={layer.label}
        style={[StyleSheet.absoluteFill, styles.dialog, styles.whole, !inFront && styles.hidden]}
        {...reach(onTop)}
      >
        {content}
      </View>
    );
  }

  const still = motionReduced();
  // A sheet 400 high is 300 below its place when `shown` is 0.25. Before it is measured the offset
  // would be 0, its final place, so it is kept transparent. With reduced motion nothing moves and
  // the layer only fades.
  const moved =
    kind === 'alert'
      ? {
          opacity: shown,
          transform: [
            { scale: shown.interpolate({ inputRange: [0, 1], outputRange: [still ? 1 : 0.96, 1] }) },
          ],
        }
      : still
        ? { opacity: shown }
        : {
            opacity: height > 0 ? 1 : 0,
            // Until it slides in, a second tap must not meet it.
            pointerEvents: height > 0 ? ('auto' as const) : ('none' as const),
            transform: [{ translateY: shown.interpolate({ inputRange: [0, 1], outputRange: [height, 0] }) }],
          };
  // A leaving layer is never the top one, so taps during its closing go to what lies beneath.
  return (
    <View style={[StyleSheet.absoluteFill, styles[kind], !inFront && styles.hidden]} {...reach(onTop)}>
      {kind === 'page' ? null : (
        <Animated.View style={[StyleSheet.absoluteFill, styles.dim, { opacity: shown }]}>
          <Pressable
            accessible={false}
            tabIndex={-1}
            style={styles.behind}
            onPress={() => layer.onRequestClose?.()}
          />
        </Animated.View>
      )}
      <Animated.View
        ref={dialog}
        tabIndex={-1}
        role="dialog"
        aria-label={layer.label}
        style={[styles.dialog, kind === 'page' && styles.whole, moved]}
        onLayout={(event) => setHeight(event.nativeEvent.layout.height)}
      >
        {content}
      </Animated.View>
    </View>
  );
});

const styles = StyleSheet.create({
  /** Keeps what was typed in it. */
  hidden: { display: 'none' },
  behind: { flex: 1 },
  dim: { backgroundColor: 'rgba(0, 0, 0, 0.3)' },
  dialog: { maxHeight: '85%', outlineStyle: 'solid', outlineWidth: 0 },
  whole: { flex: 1, maxHeight: '100%' },
  page: {},
  sheet: { justifyContent: 'flex-end' },
  alert: { justifyContent: 'center', alignItems: 'center' },
});
