import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import hot from '../../image/hot_hire.png';
import advantageIcon from '../../image/need_advantage.png';
import descriptionIcon from '../../image/need_description.png';
import redMark from '../../image/need_red.png';
import noAvatar from '../../image/no_avatar.png';
import type { JobDescriptionRecord } from '../../store/records/need';
import { listOf } from '../../store/request';
import { palette, themeConstants } from '../../theme';
import { Button, ButtonType } from '../Button';
import { FallbackImage } from '../FallbackImage';
import { memoRow } from '../memoRow';
import { Picture } from '../Picture';
import { PictureGrid } from '../pictures/PictureGrid';
import { renderIcon } from '../renderIcon';
import { Touch } from '../Touch';
import { needTags, needTitle } from './need';
import { SectionCard } from './SectionCard';
import { TagsView, TagType } from './TagsView';
import { TopPlace } from './TopPlace';

interface NeedCardProps {
  data: JobDescriptionRecord;
  /** Shows the member's own need, with an edit link and without the members who showed interest. */
  isEditMode?: boolean;
  /** Called when the edit link is pressed, or the title if there is none. */
  onEdit?: () => void;
  /** Called by the button that shows interest in the need or invites its publisher. */
  onRegister?: () => void;
  /** Opens the list of members who showed interest. */
  onList?: () => void;
  onIdea?: (ideaId: number) => void;
  tailStyle?: StyleProp<ViewStyle>;
  /** Hides the whole bottom row. */
  noBottom?: boolean;
  noAvatars?: boolean;
  noButton?: boolean;
  hideIdea?: boolean;
  /** Shows the project's name without a link. */
  hideGotoIdea?: boolean;
  /** Marks members who showed interest and whom the publisher hasn't seen yet. */
  showAlert?: boolean;
  /** Hides the mark of a need that is still open, for rows that draw it themselves. */
  hideMark?: boolean;
  /** Begins the title with "TA", for lists with the needs of all members. */
  isAllList?: boolean;
}

const HEADINGS: Partial<Record<JobDescriptionRecord['type'], { text: string; icon: number }>> = {
  hiring: { text: '需求描述', icon: descriptionIcon },
  seeking: { text: '个人优势', icon: advantageIcon },
  asset: { text: '资产描述', icon: descriptionIcon },
};

/** A need: somebody looks for a partner, offers to be one, or sells or transfers something. */
export const NeedCard = memoRow(function NeedCard(props: NeedCardProps) {
  const { data, isEditMode, onIdea } = props;
  const { plain, reward, money } = needTags(data.tags);
  const heading = HEADINGS[data.type];
  const { idea, countdown } = data;
  return (
    <SectionCard
      title={needTitle(data, props.isAllList ? 'TA' : '')}
      isEditMode={isEditMode}
      warningText={data.admin_comment}
      onPress={props.onEdit}
      tailStyle={[styles.card, props.tailStyle]}
      rightTopElement={countdown ? <TopPlace need={data} seconds={countdown} /> : null}
      rightCornerElement={renderIcon(data.recruiting && !props.hideMark, hot, styles.hot)}
    >
      <TagsView tags={plain} tagType={TagType.ghost} />
      {reward || money ? (
        <View style={styles.terms}>
          <Term title="回报方式" value={reward} />
          <Term title="投入资金" value={money} />
        </View>
      ) : null}
      {heading ? (
        <View style={styles.heading}>
          <Picture source={heading.icon} />
          <Text style={styles.headingText}>{heading.text}</Text>
        </View>
      ) : null}
      {data.description ? (
        <Text style={[styles.description, !heading && styles.apart]}>{data.description}</Text>
      ) : null}
      <PictureGrid images={data.images} />
      {idea && !props.hideIdea ? (
        <Touch
          role="link"
          hitSlop={{ top: 13, bottom: 13 }}
          style={styles.idea}
          onPress={() => onIdea?.(idea.id)}
        >
          <Text numberOfLines={1} style={styles.ideaText}>
            {`合伙项目: ${idea.title ?? ''}${props.hideGotoIdea ? '' : '>>'}`}
          </Text>
        </Touch>
      ) : null}
      {isEditMode || props.noBottom || props.noAvatars || !data.inquiries ? null : <Bottom {...props} />}
    </SectionCard>
  );
});

function Term({ title, value }: { title: string; value?: string }) {
  if (!value) return null;
  return (
    <View style={styles.term}>
      <Text style={styles.termTitle}>{title}</Text>
      <Text style={styles.termValue}>{value}</Text>
    </View>
  );
}

/** The members who showed interest, and the button to do the same. */
function Bottom({ data, onList, onRegister, noButton, showAlert }: NeedCardProps) {
  const { data: inquirers = [], total = 0 } = data.inquiries ?? {};
  const hiring = data.type === 'hiring';
  const open = hiring ? '想加入' : '邀请';
  const done = hiring ? '已发送' : '已邀请';
  return (
    <View style={styles.bottom}>
      {inquirers.length || total > 0 ? (
        <Touch
          label={`${total}人感兴趣`}
          hitSlop={{ top: 9, bottom: 9 }}
          style={styles.inquirers}
          onPress={onList}
        >
          {listOf(inquirers)
            .slice(0, 3)
            .map(({ avatar }, index) => (
              <FallbackImage
                // biome-ignore lint/suspicious/noArrayIndexKey: faces have no identity and may repeat
                key={index}
                source={{ uri: avatar }}
                alt={noAvatar}
                style={[styles.face, index > 0 && styles.overlapping]}
              />
            ))}
          {total > 0 ? (
            <>
              <Text numberOfLines={1} style={styles.count}>{`${total}人感兴趣`}</Text>
              {renderIcon(showAlert && data.alert, redMark, styles.red)}
              <Text style={styles.more}>{'>'}</Text>
            </>
          ) : null}
        </Touch>
      ) : (
        <View />
      )}
      {noButton ? null : (
        <Button
          type={ButtonType.primary}
          title={data.can_enquire ? open : done}
          disable={!data.can_enquire}
          buttonStyle={styles.button}
          onPress={onRegister}
        />
      )}
    </View>
  );
}

const { TEXT_FONT, SUNTEXT_FONT, SMALLTITLE_FONT, SUBTITLE_FONT, MINITEXT_FONT } = themeConstants;
const { TEXT_COLOR, MAIN_COLOR, ORANGE_COLOR, WHITE_COLOR } = themeConstants;

const styles = StyleSheet.create({
  card: { paddingVertical: 20 },
  hot: { position: 'absolute', top: 0, right: 0, width: 39, height: 39 },
  terms: { flexDirection: 'row', marginTop: 15, gap: 15 },
  /** A common width aligns the two terms of all cards. */
  term: { flexShrink: 1, minWidth: '40%', gap: 4 },
  termTitle: { fontSize: MINITEXT_FONT, lineHeight: 16, color: palette.inkSoft },
  termValue: { fontSize: SUBTITLE_FONT, lineHeight: 22, fontWeight: 'bold', color: ORANGE_COLOR },
  heading: { flexDirection: 'row', alignItems: 'center', gap: 6, marginTop: 15 },
  headingText: { fontSize: SUNTEXT_FONT, lineHeight: 20, fontWeight: 'bold', color: TEXT_COLOR },
  description: { marginTop: 5, fontSize: TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
  apart: { marginTop: 15 },
  idea: { alignSelf: 'flex-start', maxWidth: '100%', marginTop: 12 },
  ideaText: { fontSize: SMALLTITLE_FONT, lineHeight: 18, color: MAIN_COLOR },
  bottom: { marginTop: 15, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  inquirers: { flexShrink: 1, flexDirection: 'row', alignItems: 'center' },
  face: { width: 30, height: 30, borderWidth: 2, borderColor: WHITE_COLOR, borderRadius: 15 },
  overlapping: { marginLeft: -12 },
  count: { flexShrink: 1, marginLeft: 6, fontSize: SMALLTITLE_FONT, lineHeight: 18, color: palette.inkSoft },
  red: { width: 8, height: 8, marginLeft: 3 },
  more: { fontSize: SMALLTITLE_FONT, lineHeight: 18, color: palette.inkSoft },
  button: { width: 72 },
});
