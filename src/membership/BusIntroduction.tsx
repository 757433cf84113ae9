/*
 * Loads a page of sections from the service and shows it under a banner that reacts to scrolling,
 * with two buttons fixed below. One animated scroll offset links the parts: the scroll view writes
 * it, and the top bar and the banner receive it. The buttons lead to the history or, through a
 * choice between member and project, towards the application form.
 */
import { useState } from 'react';
import { Animated, StyleSheet, Text, View } from 'react-native';
import { actionSheet } from '../platform/dialogs';
import { nativeDriver } from '../platform/motion';
import { bottomSafeHeight, screenWidth } from '../shell/commonUtils/metrics';
import type { ScreenProps } from '../shell/navigation';
import { fetchBusStatic } from '../store/actions/profileActions';
import type { ThroughTrainPage } from '../store/records/payment';
import { listOf } from '../store/request';
import { palette, themeConstants } from '../theme';
import { PulledPicture } from '../ui/bars/PulledPicture';
import { TopBar } from '../ui/bars/TopBar';
import { LoadingErrorView } from '../ui/LoadingErrorView';
import { RoundButton } from '../ui/RoundButton';
import { useAnswer } from '../ui/useAnswer';
import { WidePicture } from '../ui/WidePicture';

/** Explains the through-train: paid days on which a member is promoted in the list of partners. */
export default function BusIntroduction({ navigation, route }: ScreenProps<'BusIntroduction'>) {
  // The answer has two parts used separately: `data` holds the banner and the sections, `purchase`
  // holds the price.
  const { answer, view } = useAnswer(() => fetchBusStatic(route.params.pid));
  // Created once, in the initialiser, and kept for the life of the page. A new value on each
  // render would start at 0 again and lose the scroll position.
  const [offset] = useState(() => new Animated.Value(0));
  const page = answer?.data;

  // The sheet reports the position of the chosen option, so the order of `options`, the tests
  // below and `cancelButtonIndex` must change together. Index 2, the cancel button, matches
  // neither test and does nothing.
  const apply = () =>
    actionSheet(
      { title: '点击直通车可跳转至', options: ['我的个人主页', '我的项目', '取消'], cancelButtonIndex: 2 },
      (index) => {
        // The empty object is needed because the form destructures its params. Without `ideaId` it
        // shows the member's own card.
        if (index === 0) navigation.push('BusCheckIn', {});
        if (index === 1) navigation.push('MyIdea', { showEdit: false, forZTC: true });
      },
    );

  // The content is built even before the answer is there, hence the `?.` and `listOf`. The top bar
  // drops its lilac ground on an error. The banner's height follows the screen: a width of 375
  // gives about 238. The price belongs under the first section, so it doesn't appear if there are
  // no sections.
  return (
    <View style={styles.page}>
      <TopBar
        offset={offset}
        title="会员直通车"
        ground={view.error ? undefined : LILAC}
        onBack={navigation.goBack}
      />
      <LoadingErrorView {...view} ground={LILAC} loaded={!!page}>
        <Animated.ScrollView
          scrollEventThrottle={30}
          onScroll={Animated.event([{ nativeEvent: { contentOffset: { y: offset } } }], {
            useNativeDriver: nativeDriver,
          })}
          contentContainerStyle={styles.content}
        >
          <PulledPicture
            source={{ uri: page?.banner }}
            height={screenWidth * 0.6347}
            offset={offset}
            at={[1000, 10]}
            style={styles.banner}
          />
          {listOf(page?.sections).map((section, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a section has nothing of its own but its place
            <View key={index} style={styles.section}>
              <Section {...section} />
              {index === 0 && answer?.purchase ? <Price {...answer.purchase} /> : null}
            </View>
          ))}
        </Animated.ScrollView>
        <View style={styles.bar}>
          <RoundButton
            title="开通记录"
            largestScale={1.3}
            buttonStyle={[styles.button, styles.records]}
            titleStyle={styles.recordsText}
            onPress={() => navigation.navigate('BusHistory')}
          />
          <RoundButton
            title="我要开通直通车"
            buttonStyle={[styles.button, styles.apply]}
            titleStyle={styles.applyText}
            onPress={apply}
          />
        </View>
      </LoadingErrorView>
    </View>
  );
}

/**
 * `type` decides how `description` is read: as text for a paragraph, as the picture's address for
 * a single image. Any other type shows its title at most, so an unknown type doesn't break the
 * page. On a screen 375 wide the picture gets a width of 300.
 */
const Section = ({ title, type, description }: NonNullable<ThroughTrainPage['data']>['sections'][number]) => (
  <>
    {title ? (
      <Text role="heading" aria-level={2} style={styles.title}>
        {title}
      </Text>
    ) : null}
    {type === 'paragraph' ? <Text style={styles.text}>{description}</Text> : null}
    {type === 'single_image' ? <WidePicture uri={description} width={screenWidth - 75} /> : null}
  </>
);

/**
 * The amount is nested in the text of the unit, so that both sizes share one line. The tip is left
 * out when it is empty, because its padding and background would otherwise show as an empty badge.
 */
const Price = ({ price, unit, tip }: NonNullable<ThroughTrainPage['purchase']>) => (
  <View style={styles.price}>
    <Text style={styles.unit}>
      <Text style={styles.amount}>{price}</Text>/{unit}
    </Text>
    {tip ? <Text style={styles.tip}>{tip}</Text> : null}
  </View>
);

/** The background colour of the picture at the top. */
const LILAC = '#e4e2f2';

const { LINE_BORDER_COLOR, MAIN_COLOR, TEXT_COLOR, WHITE_COLOR } = themeConstants;
/**
 * `bar` adds the safe height to its lower padding, so an inset of 34 gives 44 and keeps the
 * buttons above the system's area. `records` has a fixed width and `apply` takes the rest: on a
 * screen 375 wide, 375 - 30 - 10 - 110 = 225. In `tip`, the radius is half the line height, which
 * makes round ends, and `overflow` is needed for iOS to clip a text's background to them.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: WHITE_COLOR },
  content: { paddingBottom: 30 },
  /** Shown until the picture has loaded. */
  banner: { backgroundColor: LILAC },
  section: { marginTop: 25, marginHorizontal: 20, gap: 6 },
  title: { fontSize: 18, lineHeight: 24, fontWeight: 'bold', color: TEXT_COLOR },
  text: { fontSize: 15, lineHeight: 22, color: palette.inkSoft },
  price: { marginTop: 10, alignItems: 'flex-start' },
  unit: { fontSize: 14, color: palette.inkSoft },
  amount: { fontSize: 24, lineHeight: 32, fontWeight: 'bold', color: TEXT_COLOR },
  tip: {
    marginTop: 4,
    paddingHorizontal: 8,
    borderRadius: 10,
    overflow: 'hidden',
    fontSize: 12,
    lineHeight: 20,
    color: palette.onGold,
    backgroundColor: '#f6ede0',
  },
  bar: {
    paddingTop: 10,
    paddingBottom: 10 + bottomSafeHeight,
    paddingHorizontal: 15,
    flexDirection: 'row',
    gap: 10,
    borderTopWidth: 1,
    borderTopColor: LINE_BORDER_COLOR,
  },
  button: { height: 40, borderRadius: 5 },
  records: { width: 110, borderWidth: 1, borderColor: MAIN_COLOR },
  recordsText: { color: MAIN_COLOR, fontWeight: 'bold' },
  apply: { flex: 1, backgroundColor: MAIN_COLOR },
  applyText: { fontWeight: 'bold' },
});
