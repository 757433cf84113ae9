/*
 * Renders two text blocks of a listing: `Head` with the name, slogan, audience line and three
 * columns, and `Facts` with a table of labels and values. Both just read the record they get and
 * keep no state. The one way out is the audience line, which calls `onApplicants`. They treat gaps
 * differently: a column of the head keeps its place and label without a value, while a row of the
 * table is left out.
 */
import { StyleSheet, Text, View } from 'react-native';
import redMark from '../../image/need_red.png';
import grey from '../../image/small_people.png';
import person from '../../image/small_people_main.png';
import { phrase } from '../../shell/commonUtils/texts';
import type { RecruitRecord } from '../../store/records/recruit';
import { palette, themeConstants } from '../../theme';
import { sectionStyles } from '../../ui/cards/sectionStyles';
import { Picture } from '../../ui/Picture';
import { Separator } from '../../ui/Separator';
import { Touch } from '../../ui/Touch';

/**
 * The name of a business and its numbers of visitors and applicants. `onApplicants` opens the list of
 * applicants.
 */
export function Head({ listing, onApplicants }: { listing: RecruitRecord; onApplicants: () => void }) {
  const { total_views: views, total_applys: applicants } = listing;
  // The listing must grant access to the list, and there must be somebody in it. This one flag
  // steers the press, the icon, the colour and the arrow together, so the line doesn't look open
  // when a press would do nothing.
  const open = !!listing.access_apply_list && applicants > 0;
  // Pairs of value and label. The fixed labels are the keys, since values may be alike or missing.
  const columns = [
    [listing.partner_geo, '合伙城市'],
    [listing.partner_model, '合伙方式'],
    [listing.sub_vertical, '项目业态'],
  ];
  // With 3 applicants, the views are followed by “•3人已报名”, and by “ > ” as well if the list may be
  // opened. With none, both parts are left out. The red mark depends on `new_applys` alone, not on
  // `open`.
  return (
    <View style={sectionStyles.space}>
      <Text role="heading" aria-level={2} style={styles.title}>
        {listing.title}
      </Text>
      <Text style={styles.slogan}>{listing.slogan}</Text>
      <Touch disabled={!open} hitSlop={10} style={styles.audience} onPress={onApplicants}>
        <Picture source={open ? person : grey} />
        <Text style={[styles.audienceText, open && styles.open]}>
          {`${phrase`${views}人浏览`}${applicants > 0 ? `•${applicants}人已报名` : ''}${open ? ' > ' : ''}`}
        </Text>
        {listing.new_applys ? <Picture source={redMark} label="有新的报名" style={styles.red} /> : null}
      </Touch>
      <View style={styles.columns}>
        {columns.map(([value, label], index) => (
          <View key={label} style={[styles.column, index > 0 && styles.parted]}>
            <Text numberOfLines={1} style={styles.key}>
              {value}
            </Text>
            <Text style={styles.label}>{label}</Text>
          </View>
        ))}
      </View>
    </View>
  );
}

export function Facts({ listing }: { listing: RecruitRecord }) {
  // Pairs of label and value, in the order shown. The filter drops pairs whose value is empty,
  // null or undefined, so no label stands alone: if just `customer` and `hq_city` are missing,
  // four rows remain, in the same order. The rows made with `phrase` pass the same filter, so they
  // vanish only if `phrase` itself returns something falsy.
  const rows = [
    ['主营产品', listing.product],
    ['核心亮点', listing.highlights],
    ['产品人群', listing.customer],
    ['成立时间', phrase`${listing.start_year}年`],
    ['总部城市', listing.hq_city],
    ['当前规模', phrase`已覆盖${listing.current_scale}座城市`],
  ].filter(([, value]) => value);
  return (
    <>
      <Separator />
      <View style={[sectionStyles.space, styles.facts]}>
        {rows.map(([label, value]) => (
          <View key={label} style={styles.fact}>
            <Text style={styles.factLabel}>{label}</Text>
            <Text style={styles.factText}>{value}</Text>
          </View>
        ))}
      </View>
    </>
  );
}

const { ASSIST_COLOR, LINE_BORDER_COLOR, MAIN_COLOR, TEXT_COLOR } = themeConstants;
const { SMALLTITLE_FONT, SUBTITLE_FONT, TEXT_FONT } = themeConstants;
/**
 * In the table, a label takes 60 and a margin of 14, so values start at 74 in each row whatever
 * the length of the label. `flex: 1` gives the value the rest of the width, and its further lines
 * stay aligned with the first.
 */
const styles = StyleSheet.create({
  title: { fontSize: 20, lineHeight: 26, fontWeight: 'bold', color: TEXT_COLOR },
  slogan: { marginTop: 2, fontSize: 14, lineHeight: 20, color: palette.inkSoft },
  audience: {
    alignSelf: 'flex-start',
    marginTop: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
  },
  audienceText: { fontSize: SMALLTITLE_FONT, lineHeight: 18, color: palette.caption },
  open: { color: MAIN_COLOR },
  red: { width: 8, height: 8, marginTop: -8 },
  columns: { marginTop: 18, flexDirection: 'row' },
  column: { flex: 1, alignItems: 'center', paddingHorizontal: 6 },
  parted: { borderLeftWidth: 1, borderLeftColor: LINE_BORDER_COLOR },
  key: { fontSize: SUBTITLE_FONT, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  label: { fontSize: SMALLTITLE_FONT, lineHeight: 18, color: palette.inkSoft },
  facts: { gap: 12 },
  fact: { flexDirection: 'row' },
  factLabel: { width: 60, marginRight: 14, fontSize: TEXT_FONT, lineHeight: 22, color: ASSIST_COLOR },
  factText: { flex: 1, fontSize: TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
});
