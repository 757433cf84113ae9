/*
 * Draws an entry of the partner list in one of three layouts. PartnerCard looks at the record,
 * picks MemberCard, AdCard or PromotionCard, and passes the shared CardProps on unchanged. Nothing
 * is stored here: presses, the ignore button and the video are reported through callbacks. In each
 * layout the secondary button is a sibling of the large touch area, not a child, so that pressing
 * it doesn't also open the entry.
 */
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import trumpet from '../../image/idea_home_list_trumpet.png';
import close from '../../image/ignore_close.png';
import noVideo from '../../image/image.png';
import noAvatar from '../../image/no_avatar.png';
import jobOnDark from '../../image/tabbar_home_job_verification_gold.png';
import promoted from '../../image/ztc_label.png';
import play from '../../image/zuzuduvazu_play_acc.png';
import { screenWidth } from '../../shell/commonUtils/metrics';
import type { Ad, MemberRow, PromotedListing, Promotion } from '../../store/records/home';
import type { UserRecord } from '../../store/records/member';
import { themeConstants } from '../../theme';
import { FallbackImage } from '../FallbackImage';
import { memoRow } from '../memoRow';
import { Picture } from '../Picture';
import { renderIcon } from '../renderIcon';
import { Touch } from '../Touch';
import { partnerCardStyles } from './partnerCardStyles';
import { promotionOf } from './promotion';
import { TagsView } from './TagsView';
import { UserNameRow } from './UserNameRow';
import { UserRoleRow } from './UserRoleRow';

interface CardProps {
  /**
   * Called by a press on the main content of the card, in all three layouts.
   */
  onPress?: () => void;
  /** Called by the ignore button and, on an advertisement, also by a long press. */
  onLongPress?: () => void;
  /**
   * Used by the promotion layout alone, and only if its record has a video.
   */
  onVideo?: () => void;
  /**
   * Comes last in the container's style list, so it overrides the card's own values.
   */
  itemStyle?: StyleProp<ViewStyle>;
  /** Shows the introduction. True by default. */
  hasDescription?: boolean;
  /**
   * Draws a line at the top of member and advertisement cards. The promotion layout doesn't use
   * it.
   */
  hasBorder?: boolean;
  /**
   * Adds the ignore button to member and advertisement cards and reserves room for it beside the
   * name. The promotion layout doesn't use it.
   */
  showIgnore?: boolean;
}

interface PartnerCardProps extends CardProps {
  /**
   * Not every record of this union declares a type, which is why PartnerCard tests for the
   * property before reading it.
   */
  itemData: MemberRow | UserRecord | Ad | Promotion | PromotedListing;
  /** The record is a quick-recruit listing. */
  isProject?: boolean;
}

/** An entry in the list of partners: a member, an advertisement or a paid promotion. */
export const PartnerCard = memoRow(function PartnerCard({ itemData, isProject, ...rest }: PartnerCardProps) {
  // Undefined for a record without the property. Such a record is shown as a member unless
  // isProject is set.
  const type = 'type' in itemData ? itemData.type : undefined;
  // isProject is tested together with the type and before 'Ad', so a listing gets the promotion
  // layout whatever its type says, or if it has none.
  if (type === 'Zuzuduvazu' || isProject) {
    // The casts here and below have no effect at run time, so the branch conditions alone decide
    // which fields a layout may expect. isProject was taken out of rest and has to be passed on by
    // itself.
    return <PromotionCard record={itemData as Promotion} isProject={isProject} {...rest} />;
  }
  if (type === 'Ad') return <AdCard ad={itemData as Ad} {...rest} />;
  // The fallback for every other type, so a new kind of record needs its own branch above this
  // line or it will be drawn as a member.
  return <MemberCard member={itemData as UserRecord} {...rest} />;
});

/**
 * A long press on the card does nothing here. onLongPress is reached through the ignore button
 * only, unlike in AdCard.
 */
function MemberCard({ member, hasDescription = true, ...props }: CardProps & { member: UserRecord }) {
  // The name row gets a right margin of 20 when the ignore button is shown. With the row's padding
  // of 15 that makes 35, just what the button takes up with its offset of 10 and width of 25.
  // Change these values together, or a long name may run under the button.
  return (
    <View style={[partnerCardStyles.itemContainer, props.hasBorder && styles.border, props.itemStyle]}>
      <Touch style={styles.row} onPress={props.onPress}>
        <FallbackImage source={{ uri: member.avatar }} alt={noAvatar} style={partnerCardStyles.avatar} />
        <View style={styles.column}>
          <View style={props.showIgnore && styles.besideIgnore}>
            <UserNameRow data={member} showAccAt />
          </View>
          <UserRoleRow data={member} />
          {hasDescription && member.bio ? (
            <Text numberOfLines={5} style={styles.bio}>
              {member.bio}
            </Text>
          ) : null}
          <TagsView tags={member.skills} tagsStyle={styles.tags} />
          {member.seeking ? (
            <View style={styles.seeking}>
              <Picture source={trumpet} style={partnerCardStyles.memberIcon} />
              <Text numberOfLines={1} style={styles.seekingText}>{`${member.seeking}>`}</Text>
            </View>
          ) : null}
        </View>
      </Touch>
      {props.showIgnore ? <IgnoreButton name={member.name} onPress={props.onLongPress} /> : null}
    </View>
  );
}

/**
 * Reuses the name row of members for the headline by passing the description as the name and the
 * label as is_ad. The picture and the action line are left out if the advertisement has none.
 */
function AdCard({ ad, ...props }: CardProps & { ad: Ad }) {
  return (
    <View
      style={[partnerCardStyles.itemContainer, styles.ad, props.hasBorder && styles.border, props.itemStyle]}
    >
      <Touch style={styles.adContent} onPress={props.onPress} onLongPress={props.onLongPress}>
        <View style={props.showIgnore && styles.besideIgnore}>
          <UserNameRow data={{ name: ad.description, is_ad: ad.label }} nameTextStyle={styles.headline} />
        </View>
        {ad.image ? (
          <FallbackImage source={{ uri: ad.image }} alt={noVideo} style={styles.adPicture} />
        ) : null}
        {ad.action ? <Text numberOfLines={1} style={styles.adAction}>{`${ad.action}>`}</Text> : null}
      </Touch>
      {props.showIgnore ? <IgnoreButton name={ad.description} onPress={props.onLongPress} /> : null}
    </View>
  );
}

interface PromotionCardProps extends CardProps {
  record: Promotion | PromotedListing;
  isProject?: boolean;
}

/**
 * Handles both promotions and quick-recruit listings. Fields that only some records have, such as
 * verified, are tested with 'in' before they are read.
 */
function PromotionCard({ record, isProject, hasDescription = true, ...props }: PromotionCardProps) {
  // promotionOf brings the different records into one shape, so the layout below depends on kind
  // alone. A member keeps the plain avatar style and gets a heading above the description, while
  // other kinds get a corner radius of 4.
  const { kind, picture, title, facts, tags, description } = promotionOf(record, isProject);
  // The tags get their own top margin only when no description is drawn, because a description
  // already brings a bottom margin of 10.
  return (
    <View style={[partnerCardStyles.itemContainer, styles.promotion, props.itemStyle]}>
      <View style={partnerCardStyles.card}>
        <Picture source={promoted} style={partnerCardStyles.cardIcon} />
        <Touch onPress={props.onPress}>
          <View style={styles.promotionHead}>
            <FallbackImage
              source={{ uri: picture }}
              alt={noAvatar}
              style={[partnerCardStyles.avatar, kind !== 'member' && styles.cover]}
            />
            <View style={styles.promotionTexts}>
              <Text numberOfLines={1} style={[partnerCardStyles.cardYellowColor, styles.promotionTitle]}>
                {title}
              </Text>
              <View style={styles.facts}>
                <Text
                  numberOfLines={1}
                  style={[
                    partnerCardStyles.cardYellowColor,
                    partnerCardStyles.cardComponyJobText,
                    styles.factsText,
                  ]}
                >
                  {facts}
                </Text>
                {renderIcon('verified' in record && record.verified, jobOnDark, styles.job)}
              </View>
            </View>
          </View>
          {kind === 'member' ? <Text style={styles.needHeading}>需求描述:</Text> : null}
          {hasDescription && description ? <Text style={styles.description}>{description}</Text> : null}
          <TagsView
            tags={tags}
            tagsStyle={!(hasDescription && description) && styles.tags}
            tagStyle={partnerCardStyles.cardTagText}
          />
        </Touch>
        {record.video ? (
          <Touch label="播放视频" dim={0.9} style={styles.video} onPress={props.onVideo}>
            <FallbackImage source={{ uri: record.video.cover }} alt={noVideo} style={styles.videoCover} />
            <Picture source={play} style={styles.play} />
          </Touch>
        ) : null}
      </View>
    </View>
  );
}

/**
 * The name goes into the label to tell the buttons of different cards apart. The hit slop of 10
 * equals the offset from the top and right edges, so the 25 by 25 button reacts on 45 by 45 points
 * and reaches exactly into the card's corner.
 */
const IgnoreButton = ({ name, onPress }: { name?: string; onPress?: () => void }) => (
  <Touch label={`不感兴趣：${name ?? ''}`} hitSlop={10} style={styles.ignore} onPress={onPress}>
    <Picture source={close} style={partnerCardStyles.memberIcon} />
  </Touch>
);

const { DIVISION_BACK_COLOR, GRAY_BACK_COLOR, MAIN_COLOR, LIGHT_COLOR, TEXT_COLOR } = themeConstants;
/**
 * Computed once when the module loads, so it doesn't follow a later change of the window. A screen
 * 360 wide gives a cover 310 wide and 310 * 10 / 31 = 100 high.
 */
const videoWidth = screenWidth - 50;

/**
 * The advertisement picture fills the width and takes its height from the aspect ratio, so at a
 * width of 345 it is 150 high. The explicit undefined height leaves that calculation to the ratio.
 */
const styles = StyleSheet.create({
  border: { borderTopWidth: 1, borderTopColor: DIVISION_BACK_COLOR },
  row: { flexDirection: 'row', paddingHorizontal: 15, paddingVertical: 20 },
  column: { flex: 1, marginLeft: 15, gap: 3 },
  besideIgnore: { marginRight: 20 },
  bio: { marginTop: 5, fontSize: themeConstants.TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
  tags: { marginTop: 6 },
  seeking: { marginTop: 7, flexDirection: 'row', alignItems: 'center', gap: 5 },
  seekingText: { flexShrink: 1, fontSize: 12, lineHeight: 16, color: '#776c00' },
  ignore: {
    position: 'absolute',
    top: 10,
    right: 10,
    zIndex: 1,
    width: 25,
    height: 25,
    alignItems: 'center',
    justifyContent: 'center',
  },

  ad: { backgroundColor: GRAY_BACK_COLOR },
  adContent: { paddingHorizontal: 15, paddingVertical: 20, gap: 10 },
  headline: { maxWidth: '100%' },
  adPicture: { width: '100%', height: undefined, aspectRatio: 345 / 150, borderRadius: 5 },
  adAction: { fontSize: 12, lineHeight: 16, color: MAIN_COLOR },

  promotion: { paddingHorizontal: 15, paddingVertical: 10 },
  promotionHead: { flexDirection: 'row' },
  cover: { borderRadius: 4 },
  promotionTexts: { flex: 1, marginLeft: 15, justifyContent: 'center', gap: 3 },
  /** Leaves room for the promotion label. */
  promotionTitle: {
    marginRight: 50,
    fontSize: themeConstants.SUBTITLE_FONT,
    lineHeight: 22,
    fontWeight: 'bold',
  },
  facts: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  factsText: { fontSize: 13, lineHeight: 18 },
  job: { width: 42, height: 14 },
  needHeading: { marginTop: 10, fontSize: 12, lineHeight: 16, color: '#e6e6e6' },
  description: { marginTop: 8, marginBottom: 10, fontSize: 13, lineHeight: 20, color: LIGHT_COLOR },
  video: { marginTop: 10, alignItems: 'center', justifyContent: 'center' },
  videoCover: { width: videoWidth, height: (videoWidth * 10) / 31, borderRadius: 5 },
  play: { position: 'absolute' },
});
