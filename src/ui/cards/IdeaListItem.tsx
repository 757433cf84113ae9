/*
 * Renders a project as a list row whose height is calculated instead of measured. `ideaRowHeight`
 * adds up the parts that the props and the record call for, and `IdeaListItem` sets its result as
 * the row's height, so the list and the row use the same number. The constants for the heights are
 * shared by that function and the styles. In the member's own list, `StatusBar` adds the review
 * status and buttons, which report the project's id to the parent.
 */
import { StyleSheet, Text, View } from 'react-native';
import recruiting from '../../image/hot_hire.png';
import businessPlan from '../../image/idea_bp_icon.png';
import vipCorner from '../../image/idea_vip_corner.png';
import accepted from '../../image/myIdea_status_success.png';
import noCover from '../../image/no_cover.png';
import { screenWidth } from '../../shell/commonUtils/metrics';
import type { IdeaListRecord, MyIdeaRecord } from '../../store/records/idea';
import { themeConstants } from '../../theme';
import { Button, ButtonType } from '../Button';
import { fontScale } from '../bars/WideRow';
import { FallbackImage } from '../FallbackImage';
import { memoRow } from '../memoRow';
import { renderIcon } from '../renderIcon';
import { Touch } from '../Touch';
import { tradeOf } from './promotion';

interface IdeaListItemProps {
  itemData: IdeaListRecord | MyIdeaRecord;
  onPress?: () => void;
  /** The row is part of the member's own list. */
  isMyIdea?: boolean;
  /** Shows the review status and the buttons in the member's own list. */
  showEdit?: boolean;
  /** Shows the reviewers' remarks. */
  showComments?: boolean;
  /** Whether the project can still be moved to the top today. */
  isRetoppable?: boolean;
  /**
   * While true, an accepted project shows 刷新中... whatever `isRetoppable` says.
   */
  isRetopping?: boolean;
  onEdit?: (id: number) => void;
  onRetop?: (id: number) => void;
  /**
   * Called for the line at the end of the row, which is disabled unless the record has a
   * `redirect`.
   */
  onHint?: () => void;
}

// Heights of a row's parts, which grow with enlarged texts.
const COLUMN = Math.max(74, 16 + 58 * fontScale);
/**
 * One line of 22 and 18 to spare: 40 at normal size, 51 at a factor of 1.5. The minimum applies
 * when texts are made smaller.
 */
const STATUS = Math.max(40, 18 + 22 * fontScale);
/**
 * Two lines of 20 and 12 to spare: 52 at normal size, 72 at a factor of 1.5.
 */
const REVIEW = Math.max(52, 12 + 40 * fontScale);

/** Returns the height of a row, so that the list doesn't have to measure it. */
export function ideaRowHeight(
  props: Omit<IdeaListItemProps, 'itemData'> & { itemData: Partial<MyIdeaRecord> },
) {
  // Only the hint and the reviewers' remark are read from the record, so an incomplete one is
  // enough here.
  const { itemData, isMyIdea, showEdit, showComments } = props;
  // The 36 covers the padding of 15 and the column's margin of 3 above, and leaves 18 below. At
  // normal text size that makes 36 + 74 = 110.
  const main = 36 + COLUMN;
  // An own project with a hint and the status bar is 110 + 24 + 40 = 174 high at normal text size.
  // The row is fixed to this sum, so whoever changes a part's margin or line height has to adapt
  // the number here too, or the content no longer fits.
  if (isMyIdea) return main + (itemData.hint ? 8 + 16 * fontScale : 0) + (showEdit ? STATUS : 0);
  // With a remark the row is 110 + 2 + 52 = 164 high at normal text size. An empty remark adds
  // nothing.
  return showComments && itemData.reviewer_comment ? main + 2 + REVIEW : main;
}

/** A project in a list. */
export const IdeaListItem = memoRow(function IdeaListItem(props: IdeaListItemProps) {
  const { showComments, isMyIdea, showEdit } = props;
  // Joins both kinds of record into one type in which the fields of an own project are optional.
  // The code below can thus test `hint` or `reviewer_comment` without asking first which list the
  // row is in.
  const idea: Partial<MyIdeaRecord> & IdeaListRecord = props.itemData;
  // The status bar and the hint are siblings of the large touch area, not children, so their
  // buttons don't also open the project. Missing facts are dropped before joining, and a comment
  // count that is 0, missing or not a number shows no chip.
  return (
    <View style={[styles.row, { height: ideaRowHeight(props) }]}>
      <Touch style={styles.touch} onPress={props.onPress}>
        <View style={styles.main}>
          <FallbackImage source={{ uri: idea.cover }} alt={noCover} style={styles.cover} />
          <View style={styles.column}>
            <View style={[styles.line, !!idea.funders_group && styles.besideRibbon]}>
              <Text numberOfLines={1} style={styles.title}>
                {idea.title}
              </Text>
              {renderIcon(idea.bp, businessPlan, styles.plan)}
              {idea.is_ad ? <Text style={styles.ad}>{idea.is_ad}</Text> : null}
            </View>
            <View style={styles.line}>
              {Number(idea.total_comments) > 0 ? (
                <Text style={[styles.chip, styles.comments]}>{`${idea.total_comments}条评论`}</Text>
              ) : null}
              <Text numberOfLines={1} style={[styles.chip, styles.trade]}>
                {tradeOf(idea)}
              </Text>
            </View>
            <View style={styles.ends}>
              <Text numberOfLines={1} style={[styles.small, styles.facts]}>
                {[idea.city, idea.investment, idea.team_members].filter(Boolean).join(' | ')}
              </Text>
              {idea.last_accessed_at ? (
                <Text style={styles.small}>{`${idea.last_accessed_at}活跃`}</Text>
              ) : null}
            </View>
          </View>
        </View>
        {showComments && idea.reviewer_comment ? (
          <View style={styles.review}>
            <Text numberOfLines={2} style={styles.reviewText}>
              {idea.reviewer_comment}
            </Text>
          </View>
        ) : null}
        {renderIcon(idea.funders_group, recruiting, styles.recruiting)}
        {renderIcon(idea.vip, vipCorner, styles.vip)}
      </Touch>
      {isMyIdea && showEdit ? <StatusBar {...props} itemData={idea} /> : null}
      {idea.hint ? (
        <Touch
          role={idea.redirect ? 'link' : undefined}
          disabled={!idea.redirect}
          hitSlop={{ top: 10, bottom: 10 }}
          style={styles.hint}
          onPress={props.onHint}
        >
          <Text numberOfLines={1} style={styles.hintText}>
            {idea.hint}
            {idea.redirect ? '>>' : ''}
          </Text>
        </Touch>
      ) : null}
    </View>
  );
});

/**
 * Shows the review status at the left and the buttons at the right. Editing is offered for every
 * status, refreshing only once the project is accepted.
 */
function StatusBar(props: IdeaListItemProps) {
  // The cast relies on the row rendering this bar only for `isMyIdea`, since other records needn't
  // have a status.
  const { id, status, status_formatted } = props.itemData as MyIdeaRecord;
  const done = status === 'accepted';
  // Looks like a button but gets no `onPress`; it stands in for 刷新 while that is running or used
  // up for today.
  const muted = (title: string, buttonStyle?: { width: number }) => (
    <Button type={ButtonType.muted} title={title} buttonStyle={buttonStyle} />
  );
  // For an accepted project the order of the cases matters: a running refresh comes first, then
  // the button if a refresh is possible, and otherwise the note that today's is done.
  return (
    <View style={styles.status}>
      <View style={styles.line}>
        {renderIcon(done, accepted, styles.accepted)}
        <Text style={[styles.statusText, { color: statusColors[status] }]}>{status_formatted}</Text>
      </View>
      <View style={styles.buttons}>
        <Button type={ButtonType.ghost} title="编辑" onPress={() => props.onEdit?.(id)} />
        {!done ? null : props.isRetopping ? (
          muted('刷新中...')
        ) : props.isRetoppable ? (
          <Button type={ButtonType.primary} title="刷新" onPress={() => props.onRetop?.(id)} />
        ) : (
          muted('今日已刷新', styles.refreshed)
        )}
      </View>
    </View>
  );
}

const { TEXT_COLOR, ASSIST_COLOR, MAIN_COLOR, WHITE_COLOR, RED_COLOR } = themeConstants;
/**
 * The keys are the values of `status`. `statusText` sets no colour itself, so a new status needs
 * an entry here.
 */
const statusColors = { pending: ASSIST_COLOR, accepted: TEXT_COLOR, rejected: RED_COLOR };

/**
 * Several numbers depend on each other. The row's side padding of 15 is undone by -15 in `status`,
 * whose border so spans the full width, and in `recruiting`, which so reaches the edge. The
 * remark's left margin of 95 is the cover's 80 plus the column's 15. The cover ends 95 below the
 * top, so `vip` at 80 begins over its lowest 15.
 */
const styles = StyleSheet.create({
  row: { width: '100%', paddingHorizontal: 15, backgroundColor: WHITE_COLOR },
  touch: { paddingTop: 15 },
  main: { flexDirection: 'row' },
  cover: { width: 80, height: 80, borderRadius: 8 },
  column: { flex: 1, height: COLUMN, marginTop: 3, marginLeft: 15, justifyContent: 'space-between' },
  line: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  besideRibbon: { marginRight: 12 },
  ends: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 10 },
  title: {
    flexShrink: 1,
    fontSize: themeConstants.SUBTITLE_FONT,
    lineHeight: 22,
    fontWeight: 'bold',
    color: TEXT_COLOR,
  },
  plan: { width: 15, height: 15 },
  ad: {
    flexShrink: 0,
    paddingHorizontal: 7,
    borderRadius: 9,
    fontSize: 11,
    lineHeight: 18,
    color: WHITE_COLOR,
    backgroundColor: themeConstants.ORANGE_COLOR,
    overflow: 'hidden',
  },
  chip: { paddingHorizontal: 6, borderRadius: 2, fontSize: 12, lineHeight: 20, overflow: 'hidden' },
  comments: { flexShrink: 0, color: MAIN_COLOR, backgroundColor: themeConstants.BLUE_BACK_COLOR },
  trade: { flexShrink: 1, color: ASSIST_COLOR, backgroundColor: themeConstants.GRAY_BACK_COLOR },
  small: { flexShrink: 0, fontSize: 12, lineHeight: 16, color: ASSIST_COLOR },
  facts: { flexShrink: 1 },
  recruiting: { position: 'absolute', top: 0, right: -15, width: 39, height: 39 },
  vip: { position: 'absolute', top: 80, left: 0 },

  review: {
    width: screenWidth - 128,
    height: REVIEW,
    marginTop: 10,
    // Aligns the buttons with the texts.
    marginLeft: 95,
    paddingHorizontal: 10,
    justifyContent: 'center',
    backgroundColor: themeConstants.SELECTABLE_BACK_COLOR,
  },
  reviewText: { fontSize: 13, lineHeight: 20, color: TEXT_COLOR },

  status: {
    height: STATUS,
    marginTop: 8,
    marginHorizontal: -15,
    paddingHorizontal: 15,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderTopWidth: 1,
    borderTopColor: themeConstants.DIVISION_BACK_COLOR,
  },
  accepted: { width: 12, height: 12 },
  statusText: { fontSize: 15, lineHeight: 22 },
  buttons: { flexDirection: 'row', gap: 10 },
  refreshed: { width: 80 },
  hint: { marginTop: 5 },
  hintText: { fontSize: 12, lineHeight: 16, color: MAIN_COLOR },
});
