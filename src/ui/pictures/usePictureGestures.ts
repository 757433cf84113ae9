import { useLayoutEffect, useRef, useState } from 'react';
import { Animated, type GestureResponderEvent, PanResponder } from 'react-native';
import { motionReduced, nativeDriver } from '../../platform/motion';
import { type Finger, followed, kept, tapped, whole, type Zoom } from './pictureZoom';

interface Pages {
  page: number;
  count: number;
  onPage: (page: number) => void;
  onClose: () => void;
  swipeToClose: boolean;
}

/** A second tap within this time enlarges the picture, so a single tap only counts after it. */
const DOUBLE_TAP = 290;

/** Handles touch and mouse in the picture viewer. Returns animated values for its views. */
export function usePictureGestures(pages: Pages) {
  const latest = useRef(pages);
  latest.current = pages;
  const [gestures] = useState(() => createGestures(latest));
  // The next picture is now the current one, so all values return to their start in the same frame.
  useLayoutEffect(() => gestures.reset(), [pages.page, gestures]);
  return gestures;
}

function createGestures(latest: { current: Pages }) {
  const screen = { width: 1, height: 1 };
  const strip = new Animated.Value(0);
  const fall = new Animated.Value(0);
  const picture = { scale: new Animated.Value(1), x: new Animated.Value(0), y: new Animated.Value(0) };

  let zoom = whole;
  let turning = false;
  let firstTap: ReturnType<typeof setTimeout> | undefined;
  // The fingers at the start of the movement. Set again whenever a finger is added or lifted.
  let from: Finger[] = [];
  let before = whole;
  let way: 'across' | 'down' | 'zoom' | undefined;

  const glide = (value: Animated.Value, toValue: number, done?: () => void) =>
    Animated.timing(value, {
      toValue,
      duration: motionReduced() ? 0 : 200,
      useNativeDriver: nativeDriver,
    }).start(done);

  const show = (next: Zoom, gliding = false) => {
    zoom = kept(next, screen);
    for (const key of ['scale', 'x', 'y'] as const) {
      if (gliding) glide(picture[key], zoom[key]);
      else picture[key].setValue(zoom[key]);
    }
  };

  /** Moves to the next (1) or previous (-1) picture. 0 returns to the current one. */
  const turn = (step: number) => {
    if (turning) return;
    const { page, count, onPage } = latest.current;
    const next = page + step;
    if (step === 0 || next < 0 || next >= count) return glide(strip, 0);
    turning = true;
    glide(strip, -step * screen.width, () => onPage(next));
  };

  const reset = () => {
    turning = false;
    strip.setValue(0);
    show(whole);
  };

  const fingersOf = ({ nativeEvent: { touches } }: GestureResponderEvent) =>
    touches.map(({ pageX, pageY }) => ({ x: pageX - screen.width / 2, y: pageY - screen.height / 2 }));
  const begin = (fingers: Finger[]) => {
    from = fingers;
    before = zoom;
  };

  const tap = () => {
    if (firstTap) {
      clearTimeout(firstTap);
      firstTap = undefined;
      if (from[0]) show(tapped(zoom, from[0]), true);
      return;
    }
    firstTap = setTimeout(() => {
      firstTap = undefined;
      latest.current.onClose();
    }, DOUBLE_TAP);
  };

  const pan = PanResponder.create({
    onStartShouldSetPanResponder: () => true,
    onPanResponderTerminationRequest: () => false,
    onPanResponderGrant: (event) => {
      way = undefined;
      begin(fingersOf(event));
    },
    onPanResponderMove: (event, { dx, dy }) => {
      const fingers = fingersOf(event);
      if (fingers.length !== from.length) begin(fingers);
      if (fingers.length > 1 || zoom.scale > 1) way = 'zoom';
      else if (!way && Math.max(Math.abs(dx), Math.abs(dy)) > 8)
        way = Math.abs(dx) > Math.abs(dy) ? 'across' : 'down';

      if (way === 'zoom') show(followed(before, from, fingers));
      else if (way === 'across') strip.setValue(dx);
      else if (way === 'down' && latest.current.swipeToClose) fall.setValue(Math.max(0, dy));
    },
    onPanResponderRelease: (_, { dx, dy, vx, vy }) => {
      if (!way) tap();
      else if (way === 'across') turn(Math.abs(dx) > 80 || Math.abs(vx) > 0.3 ? -Math.sign(dx) : 0);
      else if (way === 'down') {
        if (latest.current.swipeToClose && (dy > 120 || vy > 0.5)) latest.current.onClose();
        else glide(fall, 0);
      }
    },
  });
  return { screen, strip, fall, picture, turn, reset, panHandlers: pan.panHandlers };
}
