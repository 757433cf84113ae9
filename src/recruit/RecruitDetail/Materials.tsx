/*
 * Stacks the sections on a listing's news, plan, licences, press, detail pictures and questions.
 * Those for news, plan, press and questions depend on their data. A press leaves by one of three
 * ways: pictures go to the parent through `onView`, news and the plan open a screen through the
 * navigation, and press reports go to the web view of the native bridge. `Section` gives the
 * blocks one common frame, and `Link` is the line of text that can be pressed.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import pdf from '../../image/pdf_file.png';
import link from '../../image/small_link.png';
import { alert } from '../../platform/dialogs';
import { KMNativeBridge } from '../../platform/KMNativeBridge';
import { screenWidth } from '../../shell/commonUtils';
import { phrase } from '../../shell/commonUtils/texts';
import type { Navigation } from '../../shell/navigation';
import { withPrivateToken } from '../../shell/withPrivateToken';
import type { RecruitRecord } from '../../store/records/recruit';
import { listOf } from '../../store/request';
import { palette, themeConstants } from '../../theme';
import { LatestMomentCard } from '../../ui/cards/LatestMomentCard';
import { SectionCard } from '../../ui/cards/SectionCard';
import { sectionStyles } from '../../ui/cards/sectionStyles';
import { Picture } from '../../ui/Picture';
import type { Viewed } from '../../ui/pictures/PictureViewer';
import { Separator } from '../../ui/Separator';
import { Touch } from '../../ui/Touch';
import { WidePicture } from '../../ui/WidePicture';

interface MaterialsProps {
  listing: RecruitRecord;
  navigation: Navigation;
  /**
   * Gets a set of pictures and the index to begin with. A text comes along only from the news
   * card.
   */
  onView: (viewed: Viewed) => void;
}

/** News, documents and pictures of a business. Sections without content are left out. */
export function Materials({ listing, navigation, onView }: MaterialsProps) {
  // Just the first moment is taken, and the card learns of the others from `total_moments` and
  // `new_moments`. Lists that are undefined become empty ones, so `moment` is then undefined too
  // and its card is left out.
  const { bp, moments: [moment] = [], press_releases: press = [], faqs = [] } = listing;
  const licenses = listOf(listing.licenses).filter(Boolean);
  // Empty entries go before anything is drawn, so that the index of a pressed picture fits the
  // array given to `onView`. From 'a', '' and 'c', the second picture drawn is 'c' with index 1,
  // and `pages[1]` is 'c' too. With the filter only at the drawing, index 1 would hit the empty
  // entry.
  const pages = listOf(listing.onepagers).filter(Boolean);
  // The title is both the text of the question and its React key, so an entry without one is
  // dropped. An entry without a `slide` stays and shows its question alone.
  const answers = faqs.filter(({ title }) => title);

  // `push` adds a new screen even if a MomentList is already on the stack, so going back returns
  // to this listing.
  const openNews = () =>
    navigation.push('MomentList', {
      momentable: { type: 'Project', id: listing.id },
    });
  // Any status but 'active', a missing one included, gets the notice instead of the list. The news
  // card calls `openNews` directly and has no such check.
  const writeFirst = () => (listing.status === 'active' ? openNews() : alert(null, '上架后可发动态'));
  // The address is prepared at the press, and the viewer opens only once that is done. If
  // `withPrivateToken` rejects, there is no navigation.
  const openPlan = async (url: string) =>
    navigation.navigate('PDFViewer', { uri: await withPrivateToken(url) });

  // Pictures are keyed by their address, press reports and questions by their title, so these have
  // to differ within a section.
  return (
    <>
      {moment ? (
        <>
          <Separator />
          <LatestMomentCard
            title="招商动态"
            moment={moment}
            totalMoments={listing.total_moments}
            newMoments={listing.new_moments}
            navigation={navigation}
            onImageGridPress={(index) => onView({ images: moment.images ?? [], index, text: moment.text })}
            onRedirect={openNews}
          />
        </>
      ) : null}
      {listing.create_moment ? (
        <Section title="招商动态">
          <Link title="创建第一条动态 >" onPress={writeFirst} />
        </Section>
      ) : null}
      {bp ? (
        <Section title="招商手册">
          <Touch style={styles.plan} onPress={() => openPlan(bp.url)}>
            <Picture source={pdf} />
            <View style={styles.planTexts}>
              <Text numberOfLines={1} style={styles.planTitle}>
                {bp.title}
              </Text>
              <Text style={styles.planDate}>{`上传日期：${bp.uploaded_at_formatted ?? ''}`}</Text>
            </View>
          </Touch>
        </Section>
      ) : null}
      <Section title="行业相关资质">
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.licenses}>
          {(listing.licenses_small ?? []).filter(Boolean).map((uri, index) => (
            <Touch key={uri} label={`资质 ${index + 1}`} onPress={() => onView({ images: licenses, index })}>
              <Picture source={{ uri }} style={styles.license} />
            </Touch>
          ))}
        </ScrollView>
      </Section>
      {press.length ? (
        <Section title="相关媒体报道">
          {press.map(({ url, title }) => (
            <Link
              key={title}
              icon={link}
              title={phrase`${title} >>`}
              onPress={() => KMNativeBridge.pushToWebView(url)}
            />
          ))}
        </Section>
      ) : null}
      <Section title="图文详情（点击放大）" wide>
        {pages.map((uri, index) => (
          <Touch key={uri} label={`详情 ${index + 1}`} onPress={() => onView({ images: pages, index })}>
            <WidePicture uri={uri} width={screenWidth} />
          </Touch>
        ))}
      </Section>
      {answers.length ? (
        <Section title="负责人问答" wide>
          {answers.map(({ title, slide }) => (
            <View key={title} style={styles.answer}>
              <Text style={styles.question}>{`Q: ${title}`}</Text>
              {slide ? <WidePicture uri={slide} width={screenWidth} /> : null}
            </View>
          ))}
        </Section>
      ) : null}
    </>
  );
}

interface SectionProps {
  title: string;
  /** Lets the section's pictures reach both edges of the screen. */
  wide?: boolean;
  children: ReactNode;
}

/**
 * With `wide`, the content gets `styles.wide` in place of the common spacing, and that sets only a
 * top padding. Pictures as wide as the screen need this. The title then brings its own inset of
 * 15, and the questions have a margin of 15 too, so both start at the same distance from the edge.
 */
const Section = ({ title, wide, children }: SectionProps) => (
  <>
    <Separator />
    <SectionCard
      title={title}
      titleStyle={wide && styles.inset}
      tailStyle={wide ? styles.wide : sectionStyles.space}
    >
      {children}
    </SectionCard>
  </>
);

/**
 * `hitSlop` lets a press count up to 6 outside the line without changing the layout, which helps
 * with lines this low.
 */
const Link = ({ title, icon, onPress }: { title: string; icon?: number; onPress: () => void }) => (
  <Touch role="link" hitSlop={6} style={styles.link} onPress={onPress}>
    {icon ? <Picture source={icon} /> : null}
    <Text style={styles.linkText}>{title}</Text>
  </Touch>
);

const { MAIN_COLOR, MINITEXT_FONT, SUNTEXT_FONT, TEXT_COLOR, TEXT_FONT } = themeConstants;
/**
 * `planTexts` takes the width left beside the icon, so a long title is cut to one line there and
 * doesn't run off the row.
 */
const styles = StyleSheet.create({
  wide: { paddingTop: 20 },
  inset: { marginLeft: 15 },
  plan: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  planTexts: { flex: 1, gap: 2 },
  planTitle: { fontSize: TEXT_FONT, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  planDate: { fontSize: MINITEXT_FONT, lineHeight: 16, color: palette.caption },
  licenses: { gap: 10 },
  license: { width: 110, height: 90, borderRadius: 3 },
  link: { paddingVertical: 5, flexDirection: 'row', alignItems: 'center', gap: 8 },
  linkText: { flexShrink: 1, fontSize: SUNTEXT_FONT, lineHeight: 20, color: MAIN_COLOR },
  answer: { marginBottom: 15 },
  question: {
    marginHorizontal: 15,
    marginBottom: 10,
    fontSize: TEXT_FONT,
    lineHeight: 22,
    color: TEXT_COLOR,
  },
});
