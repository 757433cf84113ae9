/*
 * Draws the head of a member's page: a coloured strip, and over it a card with picture, name,
 * badges, role, introduction, last activity and place. Two conditions shape nearly everything:
 * is_vip switches to the dark and golden look, and isEditMode swaps what visitors see for the
 * owner's controls. ProfileHeaderCard derives its flags first and hands all its props to Role,
 * which decides alone whether the job mark can be pressed. Sizes that depend on the screen are
 * computed once, when the module loads.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, Text, View } from 'react-native';
import arrow from '../../image/acc_main.png';
import whiteArrow from '../../image/acc_white.png';
import credit from '../../image/badge_credit.png';
import whiteCredit from '../../image/badge_credit_white.png';
import realName from '../../image/badge_name.png';
import whiteRealName from '../../image/badge_name_white.png';
import noAvatar from '../../image/no_avatar.png';
import investor from '../../image/profile_investor_corner.png';
import unverified from '../../image/role_verification.png';
import invitation from '../../image/role_verification_invite.png';
import place from '../../image/small_place.png';
import verified from '../../image/tabbar_home_job_verification.png';
import verifiedOnDark from '../../image/tabbar_home_job_verification_gold.png';
import vip from '../../image/vip-card.png';
import { screenWidth } from '../../shell/commonUtils/metrics';
import type { MemberRecord } from '../../store/records/member';
import { palette, themeConstants } from '../../theme';
import { fontScale } from '../bars/WideRow';
import { EditLink } from '../EditLink';
import { FallbackImage } from '../FallbackImage';
import { memoRow } from '../memoRow';
import { Picture } from '../Picture';
import { renderIcon } from '../renderIcon';
import { Touch } from '../Touch';

interface ProfileHeaderCardProps {
  /**
   * Any field may be missing, so the name counts as length 0 and the experience and role have
   * fallback texts.
   */
  data: Partial<MemberRecord>;
  /** The card is on the member's own page. */
  isEditMode?: boolean;
  /**
   * Called by the edit link, which exists in edit mode only.
   */
  onEdit?: () => void;
  /**
   * Called in both modes. Only the label changes, from viewing the picture to replacing it, so the
   * caller has to act according to the mode.
   */
  onAvatar?: () => void;
  /** Opens the list of what the service has verified about the member. */
  onVerification?: () => void;
  /** Called to verify the job. Only offered in edit mode while the job isn't verified. */
  onJobVer?: () => void;
}

/** The top of a member's page, with name, picture and role. Its background shows the kind of membership. */
export const ProfileHeaderCard = memoRow(function ProfileHeaderCard(props: ProfileHeaderCardProps) {
  const { data, isEditMode, onEdit, onAvatar, onVerification } = props;
  // Any one of the avatar, name and bio flags puts a warning on the edit link. Without
  // last_accessed_at the activity text stays in the layout as an empty string, which keeps the
  // place at the right end of its line.
  const { is_vip: isVip, flagging, bio, last_accessed_at: active } = data;
  // False or undefined for other members. React Native skips such entries in a style array, so the
  // normal colour remains.
  const golden = isVip && styles.golden;
  const quiet = isVip && styles.quiet;
  // Leaves room for the edit link beside the name.
  const crowded = isEditMode && screenWidth < 360 * fontScale;
  // The name line is relieved in two steps. A name of more than three characters in edit mode
  // costs the verification link its words, and a crowded line also loses the VIP icon. With a
  // fontScale of 1.2 the limit is 360 * 1.2 = 432, so a screen 400 wide is crowded. Outside edit
  // mode neither step applies.
  const wordless = isEditMode && (crowded || (data.name?.length ?? 0) > 3);
  // The strip is positioned absolutely and comes first, so the card is painted over it. It is 112
  // high and the card starts at 40, which leaves the colour visible above the card and beside its
  // upper 72 points. The investor corner is hidden in edit mode, so the name's width limit applies
  // outside that mode only.
  return (
    <View style={styles.page}>
      <View style={[styles.ground, isVip && styles.goldenGround]} />
      <View style={[styles.card, isVip && styles.dark]}>
        {renderIcon(data.verified_investor && !isEditMode, investor, styles.investor)}
        <View style={styles.person}>
          <Touch
            label={`${isEditMode ? '更换头像' : '查看头像'}${isVip ? '，VIP会员' : ''}`}
            dim={0.9}
            style={styles.avatar}
            onPress={onAvatar}
          >
            <FallbackImage source={{ uri: data.avatar }} alt={noAvatar} style={styles.face} />
            {isVip ? (
              <LinearGradient
                colors={['#d79d53', '#e8c58f']}
                start={{ x: 0, y: 0 }}
                end={{ x: 1, y: 0 }}
                style={styles.vipTag}
              >
                <Text maxFontSizeMultiplier={1.2} style={styles.vipText}>
                  VIP会员
                </Text>
              </LinearGradient>
            ) : null}
          </Touch>
          <View style={styles.lines}>
            <View style={styles.nameLine}>
              <Text
                role="heading"
                aria-level={2}
                numberOfLines={1}
                style={[styles.name, !isEditMode && styles.nameBesideCorner, golden]}
              >
                {data.name}
              </Text>
              {renderIcon(isVip && !crowded, vip, styles.vip)}
              {data.zhima_name_verified || data.zhima_credit_verified ? (
                <Touch
                  label="查看认证"
                  hitSlop={12}
                  style={[styles.checks, isVip && styles.checksOnDark]}
                  onPress={onVerification}
                >
                  {renderIcon(data.zhima_name_verified, isVip ? whiteRealName : realName)}
                  {renderIcon(data.zhima_credit_verified, isVip ? whiteCredit : credit)}
                  {wordless ? null : <Text style={[styles.checksText, isVip && styles.white]}>查看认证</Text>}
                  <Picture source={isVip ? whiteArrow : arrow} />
                </Touch>
              ) : null}
              {isEditMode ? (
                <EditLink
                  hasWarning={flagging?.avatar || flagging?.name || flagging?.bio}
                  buttonStyle={styles.edit}
                  titleStyle={golden}
                  onPress={onEdit}
                />
              ) : null}
            </View>
            <Text numberOfLines={1} style={[styles.line, golden]}>
              {[data.industry, data.experience || '未透露经验'].filter(Boolean).join(' / ')}
            </Text>
            <Role {...props} />
          </View>
        </View>
        {bio ? <Text style={[styles.bio, isVip && styles.bioOnDark]}>{bio}</Text> : null}
        <View style={styles.end}>
          <Text numberOfLines={1} style={[styles.note, styles.active, quiet]}>
            {active ? `最近活跃:${active}` : ''}
          </Text>
          {data.location ? (
            <View style={styles.place}>
              <Picture source={place} />
              <Text numberOfLines={1} style={[styles.note, quiet]}>
                {data.location}
              </Text>
            </View>
          ) : null}
        </View>
      </View>
    </View>
  );
});

/** The current role and whether it is verified. */
function Role({ data, isEditMode, onJobVer }: ProfileHeaderCardProps) {
  // The order matters: a verified job shows its mark in both modes, and the invitation appears
  // only to an owner whose job isn't verified. The variant for dark cards exists for the verified
  // mark alone.
  const mark = data.verified
    ? { picture: data.is_vip ? verifiedOnDark : verified, label: '工作已认证' }
    : isEditMode
      ? { picture: invitation, label: '去认证' }
      : { picture: unverified, label: '工作未认证' };
  // Built once because both returns below use it. The word joiner and the no-break space after the
  // role forbid a line break there, so the mark doesn't land alone on a new line. The View around
  // the picture has a fixed size, which gives the mark its place within the text.
  const content = (
    // Part of the text, so that the mark follows the last word.
    <Text numberOfLines={3} style={[styles.line, styles.role, data.is_vip && styles.golden]}>
      {data.status_role || '未透露当前经历'}
      {'\u2060\u00a0'}
      <View style={styles.job}>
        <Picture source={mark.picture} label={mark.label} style={styles.jobMark} />
      </View>
    </Text>
  );
  // What remains after this check is exactly the case in which the invitation mark was chosen, so
  // the mark and the press handler always appear together. Keep the two conditions in step.
  if (!isEditMode || data.verified) return content;
  return (
    <Touch hitSlop={12} onPress={onJobVer}>
      {content}
    </Touch>
  );
}

const { MAIN_COLOR, TEXT_COLOR, YELLOW_BACK_COLOR, BLACK_BACK_COLOR, WHITE_COLOR } = themeConstants;
const { TEXT_FONT, SMALLTITLE_FONT, MINITEXT_FONT } = themeConstants;

/**
 * Compares the bare width, without the font scale that the crowded check includes. A screen 359
 * wide gets a picture of 60 and a name in size 17, one 360 wide gets 72 and 20.
 */
const narrow = screenWidth < 360;
/**
 * Shared by the touch area, the picture and its radius, which is half of it, so the picture stays
 * a circle at both sizes.
 */
const faceSize = narrow ? 60 : 72;

/**
 * Outside edit mode the name may take the screen width less 250, but at least 80. That is 110 on a
 * screen 360 wide, while 320 would give 70 and is raised to 80.
 */
const styles = StyleSheet.create({
  page: { width: '100%', backgroundColor: themeConstants.DIVISION_BACK_COLOR },
  ground: { position: 'absolute', top: 0, width: '100%', height: 112, backgroundColor: MAIN_COLOR },
  goldenGround: { backgroundColor: YELLOW_BACK_COLOR },
  card: {
    marginTop: 40,
    marginHorizontal: 15,
    paddingHorizontal: 16,
    paddingTop: 18,
    paddingBottom: 14,
    borderRadius: 10,
    backgroundColor: WHITE_COLOR,
    boxShadow: '0 2px 8px rgba(31, 33, 38, 0.05)',
  },
  dark: { backgroundColor: BLACK_BACK_COLOR },
  investor: { position: 'absolute', top: 0, right: 0, width: 58, height: 22 },
  person: { flexDirection: 'row' },
  avatar: { width: faceSize, height: faceSize },
  face: { width: faceSize, height: faceSize, borderRadius: faceSize / 2 },
  vipTag: {
    position: 'absolute',
    bottom: -6,
    alignSelf: 'center',
    paddingHorizontal: 7,
    borderRadius: 8,
  },
  vipText: { fontSize: 10, lineHeight: 16, fontWeight: 'bold', color: '#402516' },
  lines: { flex: 1, marginLeft: 15, paddingTop: 3 },
  nameLine: { flexDirection: 'row', alignItems: 'center', gap: 6, marginBottom: 3 },
  name: {
    flexShrink: 1,
    fontSize: narrow ? 17 : 20,
    lineHeight: 26,
    fontWeight: 'bold',
    color: TEXT_COLOR,
  },
  /** Leaves room for three characters even on the narrowest phone. */
  nameBesideCorner: { maxWidth: Math.max(screenWidth - 250, 80) },
  golden: { color: YELLOW_BACK_COLOR },
  vip: { width: 18, height: 15 },
  checks: {
    flexShrink: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    height: 20,
    paddingLeft: 7,
    paddingRight: 5,
    borderRadius: 10,
    backgroundColor: themeConstants.BLUE_BACK_COLOR,
  },
  checksOnDark: { backgroundColor: 'rgba(0, 0, 0, 0.35)' },
  checksText: { fontSize: 11, lineHeight: 18, color: MAIN_COLOR },
  white: { color: WHITE_COLOR },
  line: { fontSize: SMALLTITLE_FONT, lineHeight: 20, color: palette.inkSoft },
  role: { wordBreak: 'keep-all' },
  job: { width: 42, height: 14, verticalAlign: 'middle' },
  jobMark: { width: 42, height: 14 },
  edit: { flexShrink: 0, marginLeft: 'auto' },
  bio: { marginTop: 14, fontSize: TEXT_FONT, lineHeight: 23, color: TEXT_COLOR },
  bioOnDark: { color: themeConstants.HINT_TEXT_COLOR },
  end: { flexDirection: 'row', justifyContent: 'space-between', gap: 15, marginTop: 13 },
  place: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 3 },
  note: { flexShrink: 1, fontSize: MINITEXT_FONT, lineHeight: 16, color: palette.caption },
  active: { flexShrink: 0 },
  quiet: { color: themeConstants.LIGHT_COLOR },
});
