import { useLayoutEffect, useRef, useState } from 'react';
import {
  Animated,
  type ImageStyle,
  PanResponder,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native';
import placeholder from '../../image/image.png';
import { clipped } from '../../platform/clipped';
import { glide } from '../../platform/glide';
import { motionReduced } from '../../platform/motion';
import { swallowClick } from '../../platform/swallowClick';
import { screenWidth } from '../../shell/commonUtils/metrics';
import type { Banner } from '../../store/records/home';
import { listOf } from '../../store/request';
import { themeConstants } from '../../theme';
import { FallbackImage } from '../FallbackImage';
import { Touch } from '../Touch';
import { useTick } from '../useTick';

interface BannerSwiperProps<Entry extends Banner | string> {
  /** Records with a cover, or addresses of pictures. Entries without a picture are left out. */
  data: readonly Entry[];
  onBanner?: (entry: Entry) => void;
  /** Changes the picture every 4 seconds. */
  autoplay?: boolean;
  /** Shows each entry's title and a button above its picture. */
  hasTextButton?: boolean;
  /** The pictures are photos, so the dots get a dark background to stay visible. */
  onPictures?: boolean;
  swiperStyle?: StyleProp<ViewStyle>;
  scrollViewStyle?: StyleProp<ViewStyle>;
  /** The size of the pictures. */
  scrollViewItemStyle?: StyleProp<ImageStyle>;
}

const coverOf = (entry: Banner | string) => (typeof entry === 'string' ? entry : entry?.cover);

const SHOWN_FOR = 4000;

/** The timer that changes the pictures. As a component of its own, it doesn't render them again. */
function Clock({ onTurn }: { onTurn: () => void }) {
  const view = useRef<View>(null);
  useTick(view, onTurn, SHOWN_FOR, !motionReduced());
  return <View ref={view} style={StyleSheet.absoluteFill} pointerEvents="none" />;
}

/** A carousel that starts again after the last picture. */
export function BannerSwiper<Entry extends Banner | string>(props: BannerSwiperProps<Entry>) {
  const { onBanner, autoplay, hasTextButton, scrollViewItemStyle } = props;
  const entries = listOf(props.data).filter(coverOf);
  const count = entries.length;
  // An object, so that the state also changes when the animation returns to the same picture.
  const [place, setPlace] = useState({ page: 0 });
  const current = count ? place.page % count : 0;

  const [offset] = useState(() => new Animated.Value(0));
  const strip = useRef<View>(null);
  const letGo = useRef(() => {});
  const width = useRef(0);
  const held = useRef(false);
  const turning = useRef(false);

  // The next picture is now the current one, so the strip returns to its start in the same frame.
  useLayoutEffect(() => {
    offset.setValue(0);
    letGo.current();
    turning.current = false;
  }, [place, offset]);

  const turn = (step: number) => {
    if (turning.current || count < 2) return;
    turning.current = true;
    const arrived = () => setPlace(({ page }) => ({ page: (page + step + count) % count }));
    if (motionReduced()) return arrived();
    letGo.current = glide(offset, strip.current, -step * width.current, arrived);
  };
  const latestTurn = useRef(turn);
  latestTurn.current = turn;
  const [next] = useState(() => () => {
    if (!held.current) latestTurn.current(1);
  });

  const [pan] = useState(() => {
    const end = (dx: number, speed: number) => {
      held.current = false;
      swallowClick();
      const far = Math.abs(dx) > width.current / 4 || Math.abs(speed) > 0.3;
      latestTurn.current(far ? -Math.sign(dx) : 0);
    };
    return PanResponder.create({
      onMoveShouldSetPanResponderCapture: (_, { dx, dy }) =>
        !turning.current && Math.abs(dx) > 8 && Math.abs(dx) > 2 * Math.abs(dy),
      onPanResponderGrant: () => {
        held.current = true;
      },
      onPanResponderMove: (_, { dx }) => offset.setValue(dx),
      onPanResponderRelease: (_, { dx, vx }) => end(dx, vx),
      onPanResponderTerminate: () => end(0, 0),
      onPanResponderTerminationRequest: () => false,
    });
  });

  if (!count) return null;

  const slide = (step: number) => {
    const entry = entries[(current + step + count) % count] as Entry;
    const picture = (
      <FallbackImage source={{ uri: coverOf(entry) }} alt={placeholder} style={scrollViewItemStyle}>
        {hasTextButton && typeof entry !== 'string' ? <Words banner={entry} /> : null}
      </FallbackImage>
    );
    // With two entries, the same one is on both sides, so the key is the position.
    return (
      <View key={step} inert={step !== 0} style={step !== 0 && [styles.side, { left: `${step * 100}%` }]}>
        <Touch
          label={
            (typeof entry !== 'string' && (entry.title || entry.label)) ||
            `图片 ${((current + step + count) % count) + 1}`
          }
          onPress={() => onBanner?.(entry)}
        >
          {picture}
        </Touch>
      </View>
    );
  };
  return (
    <View style={[styles.container, props.swiperStyle]}>
      {autoplay && count > 1 ? <Clock onTurn={next} /> : null}
      <View
        style={[styles.window, props.scrollViewStyle]}
        onLayout={(event) => {
          width.current = event.nativeEvent.layout.width;
        }}
        {...(count > 1 ? pan.panHandlers : undefined)}
        onKeyDown={({ nativeEvent: { key } }) => {
          if (key === 'ArrowRight') turn(1);
          if (key === 'ArrowLeft') turn(-1);
        }}
        // Stops the automatic change while the keyboard focus is here.
        onKeyUp={() => {
          held.current = true;
        }}
        onBlur={() => {
          held.current = false;
        }}
      >
        <Animated.View ref={strip} style={{ transform: [{ translateX: offset }] }}>
          {(count > 1 ? [0, -1, 1] : [0]).map(slide)}
        </Animated.View>
        {count > 1 ? (
          <View style={[styles.dots, !props.onPictures && styles.besideDrawing]}>
            <View style={[styles.row, props.onPictures && styles.capsule]}>
              {entries.map((_, index) => (
                <View
                  // biome-ignore lint/suspicious/noArrayIndexKey: a dot is its place
                  key={index}
                  style={[
                    styles.dot,
                    props.onPictures && styles.white,
                    index === current && (props.onPictures ? styles.whiteHere : styles.dotHere),
                  ]}
                />
              ))}
            </View>
          </View>
        ) : null}
      </View>
    </View>
  );
}

/** Looks like a button, but the whole picture can be pressed. */
const Words = ({ banner }: { banner: Banner }) => (
  <View style={styles.words}>
    {banner.title ? (
      <Text numberOfLines={2} style={styles.title}>
        {banner.title}
      </Text>
    ) : null}
    {banner.button_text ? (
      <View style={styles.button}>
        <Text numberOfLines={1} style={styles.buttonTitle}>
          {banner.button_text}
        </Text>
      </View>
    ) : null}
  </View>
);

const { WHITE_COLOR } = themeConstants;
const titleSize = (22 / 375) * screenWidth;
const buttonWidth = (100 / 375) * screenWidth;

const styles = StyleSheet.create({
  container: { width: '100%', alignItems: 'center', backgroundColor: WHITE_COLOR },
  window: { ...clipped, touchAction: 'pan-y' },
  side: { position: 'absolute', top: 0, width: '100%' },
  dots: {
    position: 'absolute',
    bottom: 5,
    width: '100%',
    pointerEvents: 'none',
    alignItems: 'center',
  },
  /** Keeps the dots away from the right half, where a drawn banner shows its people. */
  besideDrawing: { right: '48%', width: undefined, alignItems: 'flex-end' },
  row: { flexDirection: 'row', gap: screenWidth < 360 ? 3 : 6 },
  capsule: {
    marginBottom: 5,
    paddingHorizontal: 8,
    paddingVertical: 5,
    borderRadius: 8,
    backgroundColor: 'rgba(31, 33, 38, 0.28)',
  },
  /** This grey is visible on light and dark drawings. */
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: 'rgba(140, 142, 152, 0.5)' },
  dotHere: { backgroundColor: themeConstants.MAIN_COLOR },
  white: { backgroundColor: 'rgba(255, 255, 255, 0.6)' },
  whiteHere: { width: 14, backgroundColor: WHITE_COLOR },
  words: { flex: 1, justifyContent: 'center', alignItems: 'flex-start', paddingLeft: 15, gap: 10 },
  title: {
    width: 0.6 * screenWidth,
    fontSize: titleSize,
    lineHeight: (titleSize * 13) / 11,
    fontWeight: 'bold',
    color: WHITE_COLOR,
  },
  button: {
    width: buttonWidth,
    height: 0.32 * buttonWidth,
    borderWidth: 1,
    borderRadius: 3,
    borderColor: WHITE_COLOR,
    alignItems: 'center',
    justifyContent: 'center',
  },
  buttonTitle: { fontSize: (14 / 375) * screenWidth, color: WHITE_COLOR },
});
