/*
 * Draws a tappable summary of a project: its cover, its title with an optional plan icon, a row of
 * tags and a line of facts. It keeps no state and leaves the tap to the caller. The comment count
 * is turned into a number first, since it decides whether the first tag exists.
 */
import { StyleSheet, Text, View } from 'react-native';
import plan from '../../image/idea_bp_icon.png';
import noCover from '../../image/no_cover.png';
import { phrase } from '../../shell/commonUtils/texts';
import type { IdeaSummary } from '../../store/records/idea';
import { themeConstants } from '../../theme';
import { tradeOf } from '../../ui/cards/promotion';
import { TagsView } from '../../ui/cards/TagsView';
import { FallbackImage } from '../../ui/FallbackImage';
import { renderIcon } from '../../ui/renderIcon';
import { Touch } from '../../ui/Touch';

/** The project that an opportunity belongs to. */
export function PositionIdeaCard({ data: idea, onPress }: { data: IdeaSummary; onPress: () => void }) {
  // A missing or unreadable count becomes NaN in Number and then 0, so it adds no tag.
  const comments = Number(idea.total_comments) || 0;
  // The comment tag comes first and has its own colour: 3 comments give "3条评论" before the trade,
  // while 0 leaves the trade alone.
  const tags = [
    ...(comments > 0 ? [{ name: `${comments}条评论`, color: MAIN_COLOR }] : []),
    { name: tradeOf(idea) },
  ];
  return (
    <Touch style={styles.row} onPress={onPress}>
      <FallbackImage source={{ uri: idea.cover }} alt={noCover} style={styles.cover} />
      <View style={styles.column}>
        <View style={styles.line}>
          <Text numberOfLines={1} style={styles.title}>
            {idea.title}
          </Text>
          {renderIcon(idea.bp, plan, styles.plan)}
        </View>
        <TagsView tags={tags} tagStyle={styles.tag} tagsStyle={styles.tags} />
        <View style={styles.ends}>
          <Text numberOfLines={1} style={[styles.small, styles.facts]}>
            {[idea.city, phrase` | 已投${idea.investment}`, phrase` |团队${idea.team_members}`].join('')}
          </Text>
          {idea.created_at ? <Text style={styles.small}>{`${idea.created_at}更新`}</Text> : null}
        </View>
      </View>
    </Touch>
  );
}

/**
 * MAIN_COLOR is used in the component above. That works because the component runs only after the
 * whole module has been evaluated.
 */
const { MAIN_COLOR, TEXT_COLOR, ASSIST_COLOR, SUBTITLE_FONT, MINITEXT_FONT } = themeConstants;
/**
 * In the last line only the facts may shrink: facts follows small in the style array and overrides
 * its flexShrink of 0, so a long text is cut before the date is.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  cover: { width: 62, height: 62, borderRadius: 8 },
  column: { flex: 1, marginLeft: 12, justifyContent: 'space-between' },
  line: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  title: {
    flexShrink: 1,
    fontSize: SUBTITLE_FONT,
    lineHeight: 20,
    fontWeight: 'bold',
    color: TEXT_COLOR,
  },
  plan: { width: 15, height: 15 },
  tags: { flexWrap: 'nowrap', gap: 6 },
  tag: { flexShrink: 1, paddingHorizontal: 6, paddingVertical: 1, fontSize: MINITEXT_FONT },
  ends: { flexDirection: 'row', justifyContent: 'space-between', gap: 10 },
  small: { flexShrink: 0, fontSize: MINITEXT_FONT, lineHeight: 16, color: ASSIST_COLOR },
  facts: { flexShrink: 1 },
});
