/*
 * Draws the current picture and its direct neighbours, and leaves touch and mouse handling to
 * `usePictureGestures`. The hook hands back animated values that feed the transforms directly, so
 * dragging and pinching move the views without a render, and only a finished turn changes `page`.
 * The hook then resets its values in a layout effect, while the views, keyed by their place in the
 * list, are laid out around the new page. Closing is left to the parent through `onClose`,
 * whichever gesture, key or layer request asked for it.
 */
import { useState } from 'react';
import { ActivityIndicator, Animated, Pressable, StatusBar, StyleSheet, Text, View } from 'react-native';
import { clipped } from '../../platform/clipped';
import { listOf } from '../../store/request';
import { themeConstants } from '../../theme';
import { Layer } from '../layers/Layer';
import { Picture } from '../Picture';
import { usePictureGestures } from './usePictureGestures';

export interface Viewed {
  images?: readonly string[];
  /** The index of the first picture to show. */
  index: number;
  /** Shown below the pictures. */
  text?: string;
}

interface PictureViewerProps {
  /** The pictures to show. Nothing is open without them. */
  viewed?: Viewed;
  onClose: () => void;
}

/** Pictures over the whole screen: swipe for the next, pinch or double tap to zoom, tap to close. */
export function PictureViewer({ viewed, onClose }: PictureViewerProps) {
  // A missing `viewed` ends up as a list of length 0, and that length alone decides whether the
  // layer is visible.
  const images = listOf(viewed?.images);
  return (
    <Layer visible={images.length > 0} label="查看图片" onRequestClose={onClose}>
      <StatusBar barStyle="light-content" />
      <Pictures {...viewed} images={images} onClose={onClose} />
    </Layer>
  );
}

/**
 * The fields of `Viewed` are optional here because `PictureViewer` spreads a `viewed` that may be
 * undefined. It passes `images` after the spread, so the checked list wins.
 */
interface PicturesProps extends Partial<Viewed> {
  images: readonly string[];
  onClose: () => void;
  /** False if swiping down must not close the picture. */
  swipeToClose?: boolean;
}

/** Like `PictureViewer`, but without opening a layer. */
export function Pictures(props: PicturesProps) {
  const { images, index = 0, text, onClose, swipeToClose = true } = props;
  // `index` only sets the first page. A later change of the prop doesn't move a viewer that is
  // already mounted.
  const [page, onPage] = useState(index);
  // These are the same objects on every render. `screen` starts as 1 by 1 until `onLayout` writes
  // the measured size into it; turning uses its width as the distance to glide, and the zoom
  // limits depend on it too.
  const { screen, strip, fall, picture, turn, panHandlers } = usePictureGestures({
    page,
    count: images.length,
    onPage,
    onClose,
    swipeToClose,
  });
  // Shared by all the places, so the neighbours travel with the current picture. After a turn from
  // page 2 to 3, place 3 goes from left 100% to 0% while `strip` returns from minus one width to
  // 0, so it stays where it is on the screen.
  const moved = { transform: [{ translateX: strip }, { translateY: fall }] };
  // The translations stand before the scale, so `x` and `y` are distances on the screen and aren't
  // multiplied by the zoom.
  const zoomed = {
    transform: [{ translateX: picture.x }, { translateY: picture.y }, { scale: picture.scale }],
  };
  // Dragging down by 200 gives 0.65, and from 400 on it stays at 0.3.
  const opacity = fall.interpolate({ inputRange: [0, 400], outputRange: [1, 0.3], extrapolate: 'clamp' });
  return (
    <View style={styles.page}>
      <Animated.View style={[styles.fill, styles.ground, { opacity }]} />
      <View
        style={styles.pictures}
        onLayout={({ nativeEvent: { layout } }) => Object.assign(screen, layout)}
        {...panHandlers}
      >
        {[page - 1, page, page + 1].map((place) => {
          // Undefined before the first and after the last picture, so no view is made there.
          const uri = images[place];
          const here = place === page;
          return uri === undefined ? null : (
            <Animated.View
              key={place}
              inert={!here}
              style={[styles.fill, { left: `${(place - page) * 100}%` }, moved]}
            >
              <Animated.View style={[styles.fill, here && zoomed]}>
                <Loaded uri={uri} label={`第 ${place + 1} 张，共 ${images.length} 张`} />
              </Animated.View>
            </Animated.View>
          );
        })}
      </View>
      {images.length > 1 ? <Text style={styles.count}>{`${page + 1} / ${images.length}`}</Text> : null}
      {text ? (
        <Text numberOfLines={10} style={styles.text}>
          {text}
        </Text>
      ) : null}
      <Key title="关闭" onPress={onClose} />
      {page > 0 ? <Key title="上一张" onPress={() => turn(-1)} /> : null}
      {page < images.length - 1 ? <Key title="下一张" onPress={() => turn(1)} /> : null}
    </View>
  );
}

/** A picture with a loading indicator until it has loaded. */
function Loaded({ uri, label }: { uri: string; label: string }) {
  // A broken picture is unmounted and not requested again while this component lives. Its key is
  // its place, so it starts afresh after the viewer has been two pages away.
  const [state, setState] = useState<'loading' | 'loaded' | 'broken'>('loading');
  return (
    <>
      {state === 'loaded' ? null : (
        <View style={[styles.fill, styles.waiting]}>
          {state === 'broken' ? (
            <Text style={styles.note}>图片加载失败</Text>
          ) : (
            <ActivityIndicator color={themeConstants.WHITE_COLOR} aria-label="加载中" />
          )}
        </View>
      )}
      {state === 'broken' ? null : (
        <Picture
          source={{ uri }}
          resizeMode="contain"
          label={label}
          style={styles.fill}
          onLoad={() => setState('loaded')}
          onError={() => setState('broken')}
        />
      )}
    </>
  );
}

/** A button for the keyboard and screen readers. Only visible while it has the focus. */
function Key({ title, onPress }: { title: string; onPress: () => void }) {
  // The unfocused key is transparent and lets touches through to the picture, but stays mounted so
  // that it can receive the focus. All keys share one position, just below the page count.
  const [focused, setFocused] = useState(false);
  return (
    <Pressable
      role="button"
      style={[styles.key, !focused && styles.unseen]}
      onFocus={() => setFocused(true)}
      onBlur={() => setFocused(false)}
      onPress={onPress}
    >
      <Text style={styles.note}>{title}</Text>
    </Pressable>
  );
}

const { WHITE_COLOR, SUNTEXT_FONT } = themeConstants;
const styles = StyleSheet.create({
  page: { flex: 1, ...clipped },
  fill: { position: 'absolute', top: 0, left: 0, width: '100%', height: '100%' },
  ground: { backgroundColor: '#000' },
  pictures: { flex: 1, touchAction: 'none', userSelect: 'none' },
  waiting: { alignItems: 'center', justifyContent: 'center' },
  note: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: WHITE_COLOR },
  count: {
    position: 'absolute',
    top: 40,
    alignSelf: 'center',
    paddingHorizontal: 12,
    borderRadius: 13,
    fontSize: SUNTEXT_FONT,
    lineHeight: 26,
    color: WHITE_COLOR,
    backgroundColor: 'rgba(0, 0, 0, 0.4)',
    pointerEvents: 'none',
  },
  text: {
    minHeight: 100,
    paddingHorizontal: 15,
    paddingVertical: 10,
    fontSize: SUNTEXT_FONT,
    lineHeight: 20,
    color: WHITE_COLOR,
    backgroundColor: '#000',
  },
  key: {
    position: 'absolute',
    top: 80,
    alignSelf: 'center',
    height: 44,
    paddingHorizontal: 20,
    borderRadius: 22,
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
  },
  unseen: { opacity: 0, pointerEvents: 'none' },
});
