/*
 * Lists jobs or education entries in a section card, with one layout for both kinds. `cardType`
 * applies to the whole list and decides the icon and which fields `wordsOf` reads from each
 * record. In edit mode every entry can be pressed and a row for adding one follows; otherwise the
 * same `Entry` is put into a plain view.
 */
import { StyleSheet, Text, View } from 'react-native';
import schoolIcon from '../../image/home_detail_edu.png';
import companyIcon from '../../image/home_detail_work.png';
import plus from '../../image/small_plus.png';
import verified from '../../image/tabbar_home_job_verification.png';
import { phrase } from '../../shell/commonUtils/texts';
import type { ExperienceRecord } from '../../store/records/member';
import { palette, themeConstants } from '../../theme';
import { EditLink } from '../EditLink';
import { memoRow } from '../memoRow';
import { Picture } from '../Picture';
import { Touch } from '../Touch';
import { SectionCard } from './SectionCard';
import { sectionStyles } from './sectionStyles';

/**
 * `wordsOf` tests for `work` and the icon tests for `edu`, so a third kind would need its own case
 * in both places.
 */
export const CardType = { edu: 1, work: 2 } as const;

type Kind = (typeof CardType)[keyof typeof CardType];

/** In the member's own profile, entries also say whether the review has rejected them. */
type Experience = ExperienceRecord & { rejected?: boolean };

interface ExperienceCardProps {
  title: string;
  data: readonly Experience[];
  cardType: Kind;
  /** True by default. */
  isEditMode?: boolean;
  /**
   * Receives the whole entry, not just its id.
   */
  onEdit?: (entry: Experience) => void;
  onAdd?: () => void;
}

/** A member's jobs or education. */
export const ExperienceCard = memoRow(function ExperienceCard(props: ExperienceCardProps) {
  // Because editing is the default, a page that only displays the entries has to pass
  // `isEditMode={false}`.
  const { title, data, cardType, isEditMode = true, onEdit, onAdd } = props;
  // With empty `data` the card still shows its title and, in edit mode, the row for adding. Both
  // wrappers use `styles.entry`, so an entry is laid out alike in either mode.
  return (
    <SectionCard title={title} tailStyle={sectionStyles.space}>
      {data.map((entry) =>
        isEditMode ? (
          <Touch key={entry.id} style={styles.entry} onPress={() => onEdit?.(entry)}>
            <Entry editable entry={entry} cardType={cardType} />
          </Touch>
        ) : (
          <View key={entry.id} style={styles.entry}>
            <Entry entry={entry} cardType={cardType} />
          </View>
        ),
      )}
      {isEditMode ? (
        <Touch style={styles.add} onPress={onAdd}>
          <Picture source={plus} />
          <Text style={styles.addText}>添加经历</Text>
        </Touch>
      ) : null}
    </SectionCard>
  );
});

/**
 * Returns a fragment, so the icon and the texts become direct children of the wrapper, whose style
 * sets them side by side with a gap. It can't be laid out properly without such a parent.
 */
function Entry({ entry, cardType, editable }: { entry: Experience; cardType: Kind; editable?: boolean }) {
  const { main, about, text } = wordsOf(entry, cardType);
  return (
    <>
      <Picture source={cardType === CardType.edu ? schoolIcon : companyIcon} />
      <View style={styles.texts}>
        <View style={styles.line}>
          <Text numberOfLines={2} style={styles.main}>
            {main}
          </Text>
          {entry.verified ? <Picture source={verified} label="已认证" style={styles.verified} /> : null}
        </View>
        <View style={styles.line}>
          <Text style={styles.about}>{about}</Text>
          {editable ? <EditLink hasWarning={entry.rejected} /> : null}
        </View>
        {text ? <Text style={styles.text}>{text}</Text> : null}
      </View>
    </>
  );
}

/**
 * Maps the two kinds of record to the same three texts: the main line, the line about it and an
 * optional longer text.
 */
function wordsOf(entry: Experience, cardType: Kind) {
  // An end year of 0 means that the entry is still going on, and 至今 takes its place. Only the
  // number 0 counts: a missing year is passed on as it is.
  const years = phrase`${entry.start_year}-${entry.end_year === 0 ? '至今' : entry.end_year}`;
  // Empty parts are dropped before joining, so no separator is left over. The title 设计师 with the
  // years 2018-2020 gives "设计师 · 2018-2020", and without a title just the years.
  const about = (what?: string) => [what, years].filter(Boolean).join(' · ');
  if (cardType === CardType.work) {
    return { main: entry.company, about: about(entry.title), text: entry.responsibility };
  }
  // Gives "本科/数学" for both parts, "本科" without a major, and an empty string for neither, which
  // `about` then drops.
  const studies = [entry.degree, entry.major].filter(Boolean).join('/');
  return { main: entry.school, about: about(studies), text: entry.description };
}

const { TEXT_COLOR, MAIN_COLOR, TEXT_FONT, SUNTEXT_FONT, SMALLTITLE_FONT } = themeConstants;
const styles = StyleSheet.create({
  entry: { flexDirection: 'row', gap: 15, paddingVertical: 10 },
  texts: { flex: 1, gap: 2 },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: 10 },
  main: { flexShrink: 1, fontSize: TEXT_FONT, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  verified: { width: 42, height: 14, marginTop: 4 },
  about: { flexShrink: 1, fontSize: SMALLTITLE_FONT, lineHeight: 18, color: palette.inkSoft },
  text: { marginTop: 4, fontSize: SUNTEXT_FONT, lineHeight: 20, color: TEXT_COLOR },
  add: { height: 44, flexDirection: 'row', alignItems: 'center', gap: 5 },
  addText: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: MAIN_COLOR },
});
