/*
 * Renders one section of the page from data: an optional heading between two wings, then its
 * sub-sections or, without them, the section itself as a single item. Both ways end in `Item`,
 * where `type` decides how the description appears. The actions pass through unchanged: a picture
 * button calls `onBuy`, and a link goes to `follow`, which opens another membership centre or
 * leaves the redirect to the notification handler.
 */
import { StyleSheet, Text, View } from 'react-native';
import wing from '../../image/elite_wing.png';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { NotificationHandler } from '../../shell/NotificationHandler';
import type { Navigation } from '../../shell/navigation';
import type { Redirect } from '../../store/records/common';
import type { ProductSection, SectionItem } from '../../store/records/payment';
import { palette, themeConstants } from '../../theme';
import { Picture } from '../../ui/Picture';
import { Separator } from '../../ui/Separator';
import { TextButton } from '../../ui/TextButton';
import { Touch } from '../../ui/Touch';
import { WidePicture } from '../../ui/WidePicture';

interface Actions {
  navigation: Navigation;
  onBuy: () => void;
}

/** One section of the membership page, with the parts that the service defines. */
export function SectionContent({ section, ...actions }: Actions & { section: ProductSection }) {
  // An empty `sub_sections` list still counts as present, so nothing appears between heading and
  // separator. The section's own type and description are used only if the list is missing.
  const { title, sub_sections } = section;
  return (
    <View style={styles.section}>
      {title ? (
        <View style={styles.heading}>
          <Picture source={wing} />
          <Text role="heading" aria-level={2} style={styles.title}>
            {title}
          </Text>
          <Picture source={wing} style={styles.mirrored} />
        </View>
      ) : null}
      {sub_sections ? (
        sub_sections.map(({ subtitle, ...item }, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: an item has nothing of its own but its place
          <View key={index} style={styles.item}>
            {subtitle ? <Text style={styles.subtitle}>{subtitle}</Text> : null}
            <Item {...item} {...actions} />
          </View>
        ))
      ) : (
        <Item {...section} {...actions} />
      )}
      <Separator />
    </View>
  );
}

function Item({ type, description = '', redirect, navigation, onBuy }: Partial<SectionItem> & Actions) {
  // The description may be one text or a list of texts. Wrapping it and flattening one level gives
  // a list either way: 'a' becomes ['a'], and ['a', 'b'] stays as it is.
  const all = [description].flat();
  // An empty list has no first entry; the default still gives the cases below a string.
  const [first = ''] = all;
  switch (type) {
    case 'paragraph':
      return <Text style={styles.text}>{first}</Text>;
    case 'list':
      // The text itself is the key, so the entries of a list have to differ, or React warns and
      // may mix up the rows. The same goes for the picture addresses below.
      return all.map((text) => (
        <View key={text} style={styles.row}>
          <Text style={styles.text}>• </Text>
          <Text style={[styles.text, styles.words]}>{text}</Text>
        </View>
      ));
    // Both types take the same path, so the number of pictures depends on the description and not
    // on the type.
    case 'single_image':
    case 'multiple_images':
      return all.map((uri) => <WidePicture key={uri} uri={uri} width={WIDTH} style={styles.picture} />);
    case 'single_image_button':
      return (
        <Touch label="购买" dim={0.9} onPress={onBuy}>
          <WidePicture uri={first} width={WIDTH} style={styles.picture} />
        </Touch>
      );
    case 'link':
      return (
        <TextButton title={first} titleStyle={styles.link} onPress={() => follow(redirect, navigation)} />
      );
    // An unknown or missing type shows nothing, while the subtitle, heading and separator around
    // it remain.
    default:
      return null;
  }
}

/** Opens another kind of membership above this page. `NotificationHandler` would replace this page with it. */
function follow(redirect: Redirect = {}, navigation: Navigation) {
  // The presence of the key decides, not its value. The default for `redirect` matters here,
  // because `in` throws on undefined.
  if ('check_vip_purchase' in redirect) {
    const { version } = redirect as { version?: unknown };
    // A number such as 2 becomes '2', but undefined has to stay undefined, since `String` would
    // turn it into the word 'undefined'. The `version` key is passed even then, and `Elite` counts
    // a present key as a parameter, so it does not ask for the 'short' version.
    navigation.push('Elite', { version: version === undefined ? undefined : String(version) });
  } else {
    NotificationHandler.handleNotification({ redirect, navigator: navigation, currentRoute: 'Profile' });
  }
}

/**
 * The section has a padding of 4% of the screen on both sides, which leaves 92%. On a screen 390
 * wide that is 15.6 twice and 358.8 for the picture. Change the two factors together.
 */
const WIDTH = screenWidth * 0.92;

const { MAIN_COLOR, TEXT_COLOR } = themeConstants;
const styles = StyleSheet.create({
  section: { width: '100%', marginTop: 25, paddingHorizontal: screenWidth * 0.04, gap: 8 },
  heading: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 10, marginBottom: 4 },
  title: { flexShrink: 1, fontSize: 18, lineHeight: 24, fontWeight: 'bold', color: TEXT_COLOR },
  mirrored: { transform: [{ scaleX: -1 }] },
  item: { gap: 6 },
  subtitle: { fontSize: 15, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  row: { flexDirection: 'row' },
  text: { fontSize: 14, lineHeight: 22, color: palette.inkSoft },
  words: { flex: 1 },
  picture: { borderRadius: 8 },
  link: { fontSize: 14, lineHeight: 22, color: MAIN_COLOR },
});
