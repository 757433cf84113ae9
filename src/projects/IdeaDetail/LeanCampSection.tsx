/*
 * Draws a titled card for one `lean_camp` record, with an optional tip at the top right and an
 * optional picture under the subtitle. The caller has to check that the record exists, since the
 * prop type excludes null. A missing tip or image simply leaves its place out.
 */
import { StyleSheet, Text, View } from 'react-native';
import placeholder from '../../image/image.png';
import tipIcon from '../../image/tabbar_home_question.png';
import { screenWidth } from '../../shell/commonUtils';
import type { IdeaDetailRecord } from '../../store/records/idea';
import { palette, themeConstants } from '../../theme';
import { SectionCard } from '../../ui/cards/SectionCard';
import { sectionStyles } from '../../ui/cards/sectionStyles';
import { FallbackImage } from '../../ui/FallbackImage';
import { Picture } from '../../ui/Picture';

/** Advertises the service's training camp on the page of an early project. */
export const LeanCampSection = ({ data }: { data: NonNullable<IdeaDetailRecord['lean_camp']> }) => (
  <SectionCard
    title={data.title}
    tailStyle={sectionStyles.space}
    rightTopElement={
      data.tip ? (
        <View style={styles.tip}>
          <Picture source={tipIcon} style={styles.icon} />
          <Text style={styles.tipText}>{data.tip.title}</Text>
        </View>
      ) : null
    }
  >
    <Text style={styles.subtitle}>{data.subtitle}</Text>
    {data.image ? (
      <FallbackImage source={{ uri: data.image }} alt={placeholder} style={styles.picture} />
    ) : null}
  </SectionCard>
);

/**
 * Computed once when the module loads, so the picture doesn't follow a later change of
 * `screenWidth`. The height keeps the 69:7 ratio: a screen 375 wide gives a picture of 345 by 35.
 */
const width = screenWidth - 30;
const { MAIN_COLOR, SMALLTITLE_FONT } = themeConstants;
const styles = StyleSheet.create({
  tip: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  icon: { width: 15, height: 15 },
  tipText: { fontSize: SMALLTITLE_FONT, lineHeight: 18, color: MAIN_COLOR },
  subtitle: { fontSize: SMALLTITLE_FONT, lineHeight: 18, color: palette.inkSoft },
  picture: { width, height: (width * 7) / 69, marginTop: 10, borderRadius: 5 },
});
