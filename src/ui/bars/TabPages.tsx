import { Children, type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { motionReduced } from '../../platform/motion';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { HeaderShownContext } from '../../shell/navigation';

export interface TabBarParams {
  tabs: readonly string[];
  goToPage: (page: number) => void;
}

interface TabPagesProps {
  tabs: readonly string[];
  /** The index of the current page, which the screen stores. */
  page: number;
  onChange: (page: number) => void;
  renderTabBar: (params: TabBarParams) => ReactNode;
  /** Pages can only be changed with the tabs, not by swiping. */
  locked?: boolean;
  style?: StyleProp<ViewStyle>;
  /** One child for each tab. It is created when its page first becomes visible, and then kept. */
  children: ReactNode;
}

/** Pages side by side below a tab bar. */
export function TabPages({ tabs, page, onChange, renderTabBar, locked, style, children }: TabPagesProps) {
  const [width, setWidth] = useState(screenWidth);
  const [seen, setSeen] = useState<readonly number[]>([page]);
  const scroller = useRef<ScrollView>(null);
  /** The current page or, after a tap on a tab, the one being scrolled to. */
  const target = useRef(page);
  /** The page from which a tap on a tab started. Its position is ignored until the scroller moves. */
  const left = useRef<number>(undefined);
  /** True while scrolling to a tapped tab: the pages in between aren't loaded. */
  const passing = useRef(false);
  const at = useRef<number>(undefined);

  const see = (...pages: number[]) => {
    if (pages.some((each) => !seen.includes(each))) setSeen([...new Set([...seen, ...pages])]);
  };

  const turnTo = useEffectEvent((next: number) => {
    see(next);
    if (target.current === next) return;
    left.current = target.current;
    target.current = next;
    passing.current = true;
    scroller.current?.scrollTo({ x: next * width, animated: !motionReduced() });
  });
  useEffect(() => turnTo(page), [page]);
  // Keeps the current page when the width of the window changes.
  useEffect(() => scroller.current?.scrollTo({ x: target.current * width, animated: false }), [width]);

  const onScroll = (x: number) => {
    const still = x === at.current;
    at.current = x;
    const place = x / width;
    const here = Math.round(place);
    const settled = Math.abs(place - here) < 0.01;
    if (!settled) left.current = undefined;
    if (settled && here === left.current) return;
    // The member may have stopped the scrolling on the way.
    if (passing.current && !(settled && (still || here === target.current))) return;
    passing.current = false;
    see(Math.floor(place + 0.01), Math.ceil(place - 0.01));
    if (!settled || here === target.current) return;
    target.current = here;
    onChange(here);
  };

  const pages = Children.toArray(children).map((child, index) => {
    const here = index === page;
    return (
      <View
        // biome-ignore lint/suspicious/noArrayIndexKey: a page is its place
        key={index}
        inert={!here}
        style={locked ? (here ? styles.container : styles.hidden) : [styles.strip, { width }]}
      >
        {seen.includes(index) ? <HeaderShownContext value>{child}</HeaderShownContext> : null}
      </View>
    );
  });
  return (
    <View style={[styles.container, style]} onLayout={(event) => setWidth(event.nativeEvent.layout.width)}>
      {renderTabBar({ tabs, goToPage: onChange })}
      {/* `scrollEnabled={false}` would freeze the lists inside the pages too. */}
      {locked ? (
        pages
      ) : (
        <ScrollView
          ref={scroller}
          horizontal
          pagingEnabled
          showsHorizontalScrollIndicator={false}
          scrollEventThrottle={16}
          onScroll={(event) => onScroll(event.nativeEvent.contentOffset.x)}
          onMomentumScrollEnd={(event) => onScroll(event.nativeEvent.contentOffset.x)}
          style={styles.container}
          contentContainerStyle={styles.strip}
        >
          {pages}
        </ScrollView>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  container: { flex: 1, width: '100%' },
  strip: { height: '100%' },
  hidden: { display: 'none' },
});
