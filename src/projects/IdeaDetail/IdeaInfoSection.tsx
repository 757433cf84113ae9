/*
 * Draws the head of a project's page: a banner of pictures, then title, key facts, description and
 * time. A rejection reason and a reviewer's comment are shown only when the record has them, the
 * reason above the title and the comment last. No state is held here; a tap on a banner picture
 * goes to the parent.
 */
import { StyleSheet, Text, View } from 'react-native';
import official from '../../image/official_comment.png';
import quote from '../../image/small_quote.png';
import views from '../../image/small_views.png';
import { screenWidth } from '../../shell/commonUtils';
import { phrase } from '../../shell/commonUtils/texts';
import type { IdeaRecord } from '../../store/records/idea';
import { palette, themeConstants } from '../../theme';
import { Picture } from '../../ui/Picture';
import { BannerSwiper } from '../../ui/pictures/BannerSwiper';

interface IdeaInfoSectionProps {
  data: IdeaRecord;
  /**
   * Gets the picture itself, not its place, so the parent has to look up the index in its own
   * list.
   */
  onBanner: (picture: string) => void;
}

/** Pictures and key facts of a project, and the reviewers' remarks. */
export function IdeaInfoSection({ data, onBanner }: IdeaInfoSectionProps) {
  // Empty facts are dropped before joining, so no stray divider remains: city '北京', no investment
  // and team '5人' give `北京 | 5人`. An empty reason or comment counts as none.
  const { city, investment, team_members: team, reject_reason: reason, reviewer_comment: comment } = data;
  return (
    <>
      <BannerSwiper
        data={data.images ?? []}
        onPictures
        scrollViewItemStyle={styles.picture}
        onBanner={onBanner}
      />
      <View style={styles.texts}>
        {reason ? (
          <Text style={styles.rejected}>
            {`该项目审核未通过，将不被展示，请修改后重新提交，未通过原因：${reason}`}
          </Text>
        ) : null}
        <Text role="heading" aria-level={2} style={styles.title}>
          {data.title}
        </Text>
        <View style={styles.line}>
          <Text style={[styles.fact, styles.facts]}>
            {[city, investment, team].filter(Boolean).join(' | ')}
          </Text>
          <View style={styles.views}>
            <Picture source={views} />
            <Text style={styles.fact}>{`${data.views_count ?? 0}次浏览`}</Text>
          </View>
        </View>
        <Text style={styles.description}>{data.description}</Text>
        <Text style={styles.time}>{phrase`${data.updated_at}发布`}</Text>
        {comment ? (
          <View style={styles.comment}>
            <Picture source={official} label="官方点评" style={styles.official} />
            <Picture source={quote} />
            <Text style={styles.commentText}>{comment}</Text>
          </View>
        ) : null}
      </View>
    </>
  );
}

const { MINITEXT_FONT, RED_COLOR, SELECTABLE_BACK_COLOR, SMALLTITLE_FONT, TEXT_COLOR } = themeConstants;
/**
 * Banner pictures are 0.6 times as high as the screen is wide: 375 gives 225. `facts` may shrink,
 * so long facts wrap rather than push the views out of the line. `official` sits in the corner of
 * the comment box and takes no room from the quote and the text.
 */
const styles = StyleSheet.create({
  picture: { width: screenWidth, height: 0.6 * screenWidth },
  texts: { paddingHorizontal: 15, paddingTop: 18, paddingBottom: 20 },
  rejected: { marginBottom: 12, fontSize: SMALLTITLE_FONT, lineHeight: 20, color: RED_COLOR },
  title: { fontSize: themeConstants.TITLE_FONT, lineHeight: 24, fontWeight: 'bold', color: TEXT_COLOR },
  line: { marginTop: 6, flexDirection: 'row', justifyContent: 'space-between', gap: 10 },
  facts: { flexShrink: 1 },
  fact: { fontSize: SMALLTITLE_FONT, lineHeight: 18, color: palette.caption },
  views: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  description: { marginTop: 12, fontSize: themeConstants.TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
  time: { marginTop: 12, fontSize: MINITEXT_FONT, lineHeight: 16, color: palette.caption },
  comment: { marginTop: 15, padding: 15, borderRadius: 5, backgroundColor: SELECTABLE_BACK_COLOR },
  official: { position: 'absolute', top: 0, right: 0 },
  commentText: { marginTop: 6, fontSize: SMALLTITLE_FONT, lineHeight: 20, color: palette.inkSoft },
});
