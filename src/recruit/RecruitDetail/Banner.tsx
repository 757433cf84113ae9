/*
 * Shows the cover of a listing, lays a play button over it if there is a video, and puts a strip
 * with a buy button along the bottom if the listing has a `top_action`. The button leads to the
 * purchase screen, either directly for a product named by the listing or by way of a sheet with
 * the prices from the store. No state is kept here: the listing's fields decide what shows and
 * whether the button works.
 */
import { StyleSheet, Text, View } from 'react-native';
import noCover from '../../image/rect_hor.png';
import play from '../../image/zuzuduvazu_play_acc.png';
import { actionSheet } from '../../platform/dialogs';
import { KMNativeBridge } from '../../platform/KMNativeBridge';
import { screenWidth, statusBarHeight } from '../../shell/commonUtils';
import type { Navigation } from '../../shell/navigation';
import { useAppSelector } from '../../shell/store';
import type { RecruitRecord } from '../../store/records/recruit';
import { palette, themeConstants } from '../../theme';
import { FallbackImage } from '../../ui/FallbackImage';
import { Picture } from '../../ui/Picture';
import { RoundButton } from '../../ui/RoundButton';
import { Touch } from '../../ui/Touch';

interface BannerProps {
  listing: RecruitRecord;
  navigation: Navigation;
}

/** The picture of a listing with its video. The owner also sees the offer of a paid place on top. */
export function Banner({ listing, navigation }: BannerProps) {
  // Any `action` brings up the strip. Its value matters only in `choose`, when the listing names
  // no product.
  const { banner, video, top_action: action } = listing;
  // While the store has no prices, the sheet offers nothing but its cancel entry.
  const prices = useAppSelector(({ Recruit }) => Recruit.priceOptions) ?? [];
  // Without a cover, the video and the strip are left out too, but the box keeps its height. The
  // return has to stay below the store hook, since hooks must run on every render.
  if (!banner) return <View style={styles.banner} />;

  // Takes the `name` of a price, not the `title` shown in the sheet.
  const buy = (product_name: string) =>
    navigation.navigate('BusTicket', {
      product_name,
      recruitPage: true,
      recruitId: listing.id,
      quantity: 1,
    });
  function choose() {
    // A product named by the listing goes first, whatever `action` is.
    if (listing.top_fq_name) return buy(listing.top_fq_name);
    // With any other action and no named product, a press does nothing.
    if (action !== 'fq') return;
    // Cancel goes last, so its index equals the number of prices: with three prices, 0 to 2 are
    // prices and 3 is cancel.
    const options = [...prices.map(({ title }) => title), '取消'];
    actionSheet({ title: '开通时长', options, cancelButtonIndex: prices.length }, (index) => {
      // Titles and prices share one order, so the index fits both. For cancel it is one past the
      // end, which gives undefined and buys nothing.
      const price = prices[index];
      if (price) buy(price.name);
    });
  }

  return (
    <View>
      <FallbackImage source={{ uri: banner }} alt={noCover} style={styles.banner} />
      {video ? (
        <Touch
          label="播放视频"
          dim={0.9}
          style={[styles.banner, styles.shade]}
          onPress={() => KMNativeBridge.pushToVideoPlayerController(video)}
        >
          <Picture source={play} />
        </Touch>
      ) : null}
      {action ? (
        <View style={styles.top}>
          <Text numberOfLines={1} style={styles.notification}>
            {listing.top_notification}
          </Text>
          <RoundButton
            title={listing.top_title}
            largestScale={1.3}
            disable={!listing.top_enabled}
            buttonStyle={styles.button}
            titleStyle={[styles.buttonTitle, listing.top_enabled && styles.enabled]}
            onPress={choose}
          />
        </View>
      ) : null}
    </View>
  );
}

const { SUNTEXT_FONT, WHITE_COLOR } = themeConstants;
/**
 * A screen 400 wide with a status bar of 40 gives a banner 280 high. The video's layer uses the
 * same style and so covers the whole picture.
 */
const styles = StyleSheet.create({
  banner: { width: '100%', height: 0.6 * screenWidth + statusBarHeight },
  shade: {
    position: 'absolute',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.3)',
  },
  top: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    height: 40,
    paddingHorizontal: 15,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 10,
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
  notification: { flexShrink: 1, fontSize: SUNTEXT_FONT, lineHeight: 20, color: WHITE_COLOR },
  button: { width: 76, height: 26, borderRadius: 3, backgroundColor: '#ebb557' },
  buttonTitle: { fontSize: SUNTEXT_FONT, color: WHITE_COLOR },
  enabled: { fontWeight: 'bold', color: palette.onGold },
});
