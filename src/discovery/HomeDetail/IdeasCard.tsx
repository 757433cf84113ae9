/*
 * Draws one tappable row per project, in the order of `data`, inside a titled card. A tap reports
 * the project's id through `onIdea`, and the parent decides where that leads. With empty `data`
 * only the titled card would remain, so `Sections` renders this component just for a list with
 * entries.
 */
import { StyleSheet, Text, View } from 'react-native';
import noCover from '../../image/no_cover.png';
import type { IdeaSummary } from '../../store/records/idea';
import { palette, themeConstants } from '../../theme';
import { SectionCard } from '../../ui/cards/SectionCard';
import { sectionStyles } from '../../ui/cards/sectionStyles';
import { FallbackImage } from '../../ui/FallbackImage';
import { memoRow } from '../../ui/memoRow';
import { Touch } from '../../ui/Touch';

interface IdeasCardProps {
  data: readonly IdeaSummary[];
  onIdea: (ideaId: number) => void;
}

/** The projects that a member has published or joined. */
export const IdeasCard = memoRow(function IdeasCard({ data, onIdea }: IdeasCardProps) {
  // City, investment and team are joined into one text, so they are cut as a whole when space runs
  // out. For example '北京', '10万' and '3人' give '北京 | 10万 |3人'.
  return (
    <SectionCard title="发布/参与的项目" tailStyle={sectionStyles.space}>
      {data.map(({ id, cover, title, city, investment, team_members: team, created_at: made }) => (
        <Touch key={id} style={styles.row} onPress={() => onIdea(id)}>
          <FallbackImage source={{ uri: cover }} alt={noCover} style={styles.cover} />
          <View style={styles.texts}>
            <Text numberOfLines={2} style={styles.title}>
              {title}
            </Text>
            <View style={styles.facts}>
              <Text numberOfLines={1} style={[styles.fact, styles.first]}>
                {`${city} | ${investment} |${team}`}
              </Text>
              <Text style={styles.fact}>{made}</Text>
            </View>
          </View>
        </Touch>
      ))}
    </SectionCard>
  );
});

const { TEXT_COLOR, WHITE_COLOR } = themeConstants;
/**
 * `texts` pushes the title to the top and the facts to the bottom of the space beside the cover.
 * Of the facts only `first` may shrink, so a long one is cut while the date stays whole.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: 12,
    marginTop: 5,
    marginBottom: 5,
    padding: 10,
    borderRadius: 8,
    backgroundColor: WHITE_COLOR,
    boxShadow: '0 0 0 1px #f0f2f6, 0 2px 8px rgba(31, 33, 38, 0.05)',
  },
  cover: { width: 64, height: 64, borderRadius: 5 },
  texts: { flex: 1, justifyContent: 'space-between' },
  title: { fontSize: themeConstants.TEXT_FONT, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  facts: { flexDirection: 'row', justifyContent: 'space-between', gap: 10 },
  fact: { fontSize: 12, lineHeight: 18, color: palette.caption },
  first: { flexShrink: 1 },
});
