/*
 * Lays out a centre as one scrolling page: a picture at the top, the member's standing, the
 * products, and then the top card panel or the sections from the service. The scroll view writes
 * its position into one animated value, which the top bar and the picture both read. Selection and
 * actions come in through the `Centre` props and the loading state through `view`, so the page
 * itself keeps nothing but that value. The button for buying lies outside the scroll view and
 * stays in place while the content moves.
 */
import { type ComponentProps, useState } from 'react';
import { Animated, StyleSheet, Text, View } from 'react-native';
import ground from '../../image/elite_header.png';
import vip from '../../image/vip-card.png';
import vipGray from '../../image/vip-card-gray.png';
import { nativeDriver } from '../../platform/motion';
import { compareDate } from '../../shell/commonUtils';
import { screenWidth } from '../../shell/commonUtils/metrics';
import type { Navigation } from '../../shell/navigation';
import type { ProductsBody } from '../../store/records/payment';
import type { ProfileRecord } from '../../store/records/profile';
import { palette, themeConstants } from '../../theme';
import { BottomButton } from '../../ui/bars/BottomButton';
import { PulledPicture } from '../../ui/bars/PulledPicture';
import { TopBar } from '../../ui/bars/TopBar';
import { LoadingErrorView } from '../../ui/LoadingErrorView';
import { Picture } from '../../ui/Picture';
import { Touch } from '../../ui/Touch';
import { type Centre, night } from './centre';
import { SectionContent } from './SectionContent';
import { TopCardPanel } from './TopCardPanel';

interface SectionedPageProps extends Centre {
  /**
   * Chooses the centre. The titles, the standing and the part below the products all depend on it.
   */
  topCards: boolean;
  profile: Partial<ProfileRecord> | null;
  /**
   * Each centre reads one field of it: `image_url` for top cards, `sections` for memberships.
   * Without it the panel gets no picture, or no sections follow the products.
   */
  data: ProductsBody['data'];
  /**
   * Passed whole to `LoadingErrorView`. The page also reads `error`, to take the colour off the
   * top bar, and `loading`, to hide the button at the bottom.
   */
  view: Omit<ComponentProps<typeof LoadingErrorView>, 'children'>;
  navigation: Navigation;
}

/** The centre for top cards. Also the membership centre if the service sends no `ConfiguredPage` for it. */
export function SectionedPage({ topCards, profile, data, view, navigation, ...centre }: SectionedPageProps) {
  const { selected } = centre;
  // The initializer runs once, so the same value lives as long as the page. A new one on each
  // render would lose the scroll position that the bar and the picture follow.
  const [offset] = useState(() => new Animated.Value(0));
  const history = { title: topCards ? '置顶记录' : '购买记录', onPress: centre.onHistory };
  // The button at the bottom needs a selection and a finished load. For an unselectable product it
  // stays visible but disabled, so its text can still tell the member something.
  return (
    <View style={styles.page}>
      <TopBar
        offset={offset}
        title={topCards ? '置顶卡中心' : 'VIP会员中心'}
        ground={view.error ? undefined : SAND}
        onBack={centre.onBack}
        link={history}
      />
      <LoadingErrorView {...view} ground={SAND}>
        <Animated.ScrollView
          scrollEventThrottle={30}
          onScroll={Animated.event([{ nativeEvent: { contentOffset: { y: offset } } }], {
            useNativeDriver: nativeDriver,
          })}
          contentContainerStyle={styles.content}
        >
          <PulledPicture
            source={ground}
            height={(screenWidth * 200) / 390}
            offset={offset}
            at={[100, 16]}
            style={styles.ground}
          />
          <Standing topCards={topCards} profile={profile} />
          <Products {...centre} />
          {topCards ? (
            <TopCardPanel profile={profile} picture={data?.image_url} />
          ) : (
            data?.sections?.map((section, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: a section has nothing of its own but its place
              <SectionContent key={index} section={section} navigation={navigation} onBuy={centre.onBuy} />
            ))
          )}
        </Animated.ScrollView>
      </LoadingErrorView>
      {selected && !view.loading ? (
        <BottomButton title={selected.button_text} disabled={selected.unselectable} onPress={centre.onBuy} />
      ) : null}
    </View>
  );
}

/** Shows until when the member has what this page sells. */
function Standing({ topCards, profile }: Pick<SectionedPageProps, 'topCards' | 'profile'>) {
  const until = profile?.user?.vip_expire_date;
  const left = profile?.remaining_top_time;
  // Used only as yes or no. It picks the text for a membership as well as the picture beside it.
  const member = compareDate(until);
  // Top cards have two cases, depending on whether any time is left. Memberships have three: a
  // valid date is shown, a date that no longer counts gives the text for an expired membership,
  // and no date at all gives the general invitation. `until` has to be tested after `member`,
  // because a valid date is also a date.
  const text = topCards
    ? left
      ? `置顶剩余时间: ${left}`
      : '您当前未处于置顶状态'
    : member
      ? `到期时间: ${until}`
      : until
        ? '会员已到期，开通重获特权'
        : '会员权益全面升级';
  // The badge speaks of the membership, so the centre for top cards leaves it out.
  return (
    <View style={styles.card}>
      <Text style={styles.standing}>{text}</Text>
      {topCards ? null : (
        <Picture source={member ? vip : vipGray} label={member ? 'VIP会员' : '非会员'} style={styles.badge} />
      )}
    </View>
  );
}

/**
 * A radio group like the one in `Plans`, but built straight from the products: their order is kept
 * and no plan is needed. The product's name serves as key and as the value for `onSelect`, so it
 * has to be unique in the list.
 */
const Products = ({ products, selected, onSelect }: Centre) => (
  <View role="radiogroup" style={styles.products}>
    {products.map(({ product, title, price, hint, tip }) => {
      // Compares names and not objects, so the mark stays right when a new load brings new objects
      // for the same products.
      const chosen = product === selected?.product;
      return (
        <Touch
          key={product}
          role="radio"
          checked={chosen}
          dim={0.7}
          style={[styles.product, chosen && styles.chosen]}
          onPress={() => onSelect(product)}
        >
          {tip ? <Text style={styles.tip}>{tip}</Text> : null}
          <Text style={styles.title}>{title}</Text>
          <Text style={styles.price}>
            {price}
            <Text style={styles.sign}>￥</Text>
          </Text>
          <Text style={styles.hint}>{hint}</Text>
          {chosen ? <Text style={styles.corner}>✓</Text> : null}
        </Touch>
      );
    })}
  </View>
);

/** The background colour of the picture at the top. */
const SAND = '#f6ede0';

const { BLACK_BACK_COLOR, LINE_BORDER_COLOR, TEXT_COLOR, WHITE_COLOR, YELLOW_BACK_COLOR } = themeConstants;
/**
 * `ground` is positioned absolutely and takes no room in the content, so the card's top margin of
 * 110 is what leaves the upper part of the picture visible. The corner mark sits at -1.5 on two
 * sides to cover the product's border of 1.5, and its outer radius of 10 follows the product's.
 * These values have to change together.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: WHITE_COLOR },
  content: { paddingBottom: 30 },
  ground: { position: 'absolute', top: 0, left: 0, backgroundColor: SAND },
  card: {
    minHeight: 84,
    marginTop: 110,
    marginHorizontal: 15,
    padding: 18,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 15,
    borderRadius: 10,
    backgroundColor: BLACK_BACK_COLOR,
  },
  standing: { flexShrink: 1, fontSize: 16, lineHeight: 22, fontWeight: 'bold', color: night.accent },
  badge: { width: 36, height: 30 },
  products: { flexDirection: 'row', gap: 10, marginTop: 25, marginHorizontal: 15 },
  product: {
    flex: 1,
    paddingVertical: 16,
    paddingHorizontal: 4,
    alignItems: 'center',
    borderWidth: 1.5,
    borderColor: LINE_BORDER_COLOR,
    borderRadius: 10,
  },
  chosen: { borderColor: YELLOW_BACK_COLOR },
  tip: {
    position: 'absolute',
    top: -11,
    paddingHorizontal: 8,
    borderRadius: 10,
    overflow: 'hidden',
    fontSize: 11,
    lineHeight: 20,
    fontWeight: 'bold',
    color: palette.onGold,
    backgroundColor: YELLOW_BACK_COLOR,
  },
  title: { fontSize: 14, lineHeight: 20, color: TEXT_COLOR },
  price: { marginTop: 2, fontSize: 24, lineHeight: 32, fontWeight: 'bold', color: TEXT_COLOR },
  sign: { fontSize: 13 },
  hint: { fontSize: 12, lineHeight: 16, color: palette.inkSoft, textAlign: 'center' },
  corner: {
    position: 'absolute',
    right: -1.5,
    bottom: -1.5,
    width: 18,
    height: 18,
    borderTopLeftRadius: 10,
    borderBottomRightRadius: 10,
    overflow: 'hidden',
    fontSize: 11,
    lineHeight: 18,
    color: palette.onGold,
    textAlign: 'center',
    backgroundColor: YELLOW_BACK_COLOR,
  },
});
