/*
 * Renders up to three independent blocks: the address with a map button and the venue's features,
 * a horizontal strip of photos, and the member who provides the place. Each block checks its own
 * data, so an event with just an address shows the first one alone, and one without venue or
 * address shows nothing. Taps on photos and on the provider go to the parent's callbacks, while
 * the map is opened directly with the address.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import pin from '../../image/event_place.png';
import placeholder from '../../image/image.png';
import noAvatar from '../../image/no_avatar.png';
import type { EventRecord } from '../../store/records/event';
import { FallbackImage } from '../../ui/FallbackImage';
import { Picture } from '../../ui/Picture';
import { Touch } from '../../ui/Touch';
import { EventTagList } from '../EventTagList';
import { EventSection, eventTexts } from './EventSection';
import { openMap } from './leadOutside';

/**
 * Both callbacks belong to the parent, so this component knows neither the photo viewer nor the
 * navigation.
 */
interface EventPlaceProps {
  event: EventRecord;
  /**
   * The index counts from 0 and refers to venue.images in the order shown; the spoken label adds
   * 1, so index 0 is read out as photo 1.
   */
  onImage: (index: number) => void;
  /**
   * The id is optional because a venue can carry a user_name, which is enough to show the block,
   * without a user_id.
   */
  onMember: (userId?: number) => void;
}

/** The place of an event, with photos and the member who provides it. */
export const EventPlace = ({ event: { venue, address }, onImage, onMember }: EventPlaceProps) => (
  <>
    {venue?.name || address ? (
      <EventSection title="活动地址">
        <View style={styles.place}>
          <View style={styles.names}>
            <Text style={eventTexts.text}>{venue?.name}</Text>
            <Text style={eventTexts.caption}>{address}</Text>
          </View>
          <Touch label="在地图里打开" hitSlop={10} onPress={() => openMap(address)}>
            <Picture source={pin} />
          </Touch>
        </View>
        <EventTagList tags={venue?.features} tagContainer={styles.tags} />
      </EventSection>
    ) : null}
    {venue?.images?.length ? (
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.strip}
        contentContainerStyle={styles.photos}
      >
        {venue.images.map((uri, index) => (
          <Touch key={uri} label={`查看第 ${index + 1} 张场地照片`} onPress={() => onImage(index)}>
            <FallbackImage source={{ uri }} alt={placeholder} style={styles.photo} />
          </Touch>
        ))}
      </ScrollView>
    ) : null}
    {venue?.user_name ? (
      <Touch style={styles.provider} onPress={() => onMember(venue.user_id)}>
        <FallbackImage source={{ uri: venue.user_avatar }} alt={noAvatar} style={styles.face} />
        <Text style={eventTexts.caption}>{`${venue.user_name} / 提供场地支持`}</Text>
      </Touch>
    ) : null}
  </>
);

/**
 * The photos' padding of 15 makes up for the strip's margin of -15: at rest the first photo lines
 * up with the text above, and once scrolled the photos run to the screen edge.
 */
const styles = StyleSheet.create({
  place: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  names: { flex: 1 },
  tags: { marginTop: 10 },
  // Lets the photos reach both edges of the screen.
  strip: { marginTop: 12, marginHorizontal: -15 },
  photos: { gap: 8, paddingHorizontal: 15 },
  photo: { width: 186, height: 140, borderRadius: 5 },
  provider: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
  face: { width: 24, height: 24, borderRadius: 12 },
});
