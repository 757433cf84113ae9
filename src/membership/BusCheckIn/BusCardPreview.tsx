/*
 * Draws one partner card on which the text is an input field while the rest is fixed. The
 * component keeps no state: the text comes in as `description`, each edit goes out through
 * `onChange`, and the parent must pass the new text back for it to stay visible. The colours and
 * the frame come from the shared `partnerCardStyles`, and the local styles just adjust them.
 */
import { StyleSheet, Text, View } from 'react-native';
import noAvatar from '../../image/no_avatar.png';
import jobOnDark from '../../image/tabbar_home_job_verification_gold.png';
import promoted from '../../image/ztc_label.png';
import { GrowingField } from '../../platform/GrowingField';
import type { ThroughTrainTicketRecord } from '../../store/records/payment';
import { themeConstants } from '../../theme';
import { partnerCardStyles } from '../../ui/cards/partnerCardStyles';
import { TagsView } from '../../ui/cards/TagsView';
import { UserNameRow } from '../../ui/cards/UserNameRow';
import { FallbackImage } from '../../ui/FallbackImage';
import { Picture } from '../../ui/Picture';
import { renderIcon } from '../../ui/renderIcon';

/**
 * The picked fields keep the type they have in the ticket record, while the others may be absent.
 * This lets a project, which has no membership or verification marks, be passed as a card too.
 */
export type BusCard = Pick<ThroughTrainTicketRecord['user'], 'avatar' | 'name' | 'skills'> &
  Partial<ThroughTrainTicketRecord['user']>;

interface BusCardPreviewProps {
  /**
   * An empty or missing `status_role` is replaced by a fixed sentence, so that the line under the
   * name is never blank.
   */
  data: BusCard;
  description: string;
  /**
   * Receives the whole text after an edit, not just the typed part.
   */
  onChange: (text: string) => void;
  /** Whether the card shows a project instead of the member. */
  isIdeaBus?: boolean;
}

/** The card as it will appear in the list of partners. The member types its text directly on it. */
export const BusCardPreview = ({ data, description, onChange, isIdeaBus }: BusCardPreviewProps) => (
  <View style={partnerCardStyles.card}>
    <Picture source={promoted} style={partnerCardStyles.cardIcon} />
    <View style={styles.head}>
      <FallbackImage
        source={{ uri: data.avatar }}
        alt={noAvatar}
        style={[partnerCardStyles.avatar, isIdeaBus && styles.cover]}
      />
      <View style={styles.texts}>
        <UserNameRow
          data={{ name: data.name, is_vip: data.is_vip, zhima_verified: data.zhima_verified }}
          nameTextStyle={[partnerCardStyles.cardYellowColor, styles.name]}
        />
        <View style={styles.role}>
          <Text numberOfLines={1} style={[partnerCardStyles.cardYellowColor, styles.roleText]}>
            {data.status_role || '对方暂未透露当前身份'}
          </Text>
          {renderIcon(data.verified, jobOnDark, styles.job)}
        </View>
      </View>
    </View>
    <GrowingField
      aria-label="展示内容"
      maxLength={99}
      value={description}
      placeholder="点击输入99字以内的个人介绍或合伙需求，内容涉及违法/传销等不良内容的信息将会不予审核通过"
      placeholderTextColor={themeConstants.LIGHT_COLOR}
      onChangeText={onChange}
      style={styles.input}
    />
    <TagsView tags={data.skills} tagStyle={partnerCardStyles.cardTagText} />
  </View>
);

const { WHITE_COLOR } = themeConstants;
/**
 * `cover` comes after the avatar's style in the array, so its corners win for a project.
 * `roleText` may shrink so that a long role leaves the icon its width of 42. Of the input's
 * minimum height of 86, the padding takes 24, which leaves 62, or nearly three lines of 22.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row' },
  cover: { borderRadius: 4 },
  texts: { flex: 1, marginLeft: 15, marginRight: 50, justifyContent: 'center', gap: 3 },
  /** The title of a project needs the whole line. */
  name: { maxWidth: '100%' },
  role: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  roleText: { flexShrink: 1, fontSize: 13, lineHeight: 18 },
  job: { width: 42, height: 14 },
  input: {
    minHeight: 86,
    marginVertical: 12,
    padding: 12,
    borderRadius: 5,
    fontSize: 14,
    lineHeight: 22,
    textAlignVertical: 'top',
    color: WHITE_COLOR,
    backgroundColor: '#47474d',
    outlineWidth: 0,
  },
});
