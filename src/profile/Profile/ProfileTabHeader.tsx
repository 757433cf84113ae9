/*
 * Draws the top of the profile tab from the profile record and reports taps through callbacks,
 * without navigating itself. Membership appears in two places with different sources: the badge
 * beside the name follows `is_vip`, while the bar at the bottom follows `vip_expire_date`. The two
 * can therefore disagree, for example a gold badge above a bar that offers membership. Without a
 * user nothing is drawn at all.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, Text, View } from 'react-native';
import arrow from '../../image/acc_white.png';
import verified from '../../image/check.png';
import noAvatar from '../../image/no_avatar.png';
import notVerified from '../../image/pending_check.png';
import womanPlaceholder from '../../image/profile_placeholder_female.png';
import manPlaceholder from '../../image/profile_placeholder_male.png';
import crown from '../../image/profile_vip_bar_left.png';
import crownShade from '../../image/profile_vip_bar_right_back.png';
import vip from '../../image/vip-card.png';
import notVip from '../../image/vip-card-gray.png';
import { compareDate } from '../../shell/commonUtils';
import { phrase } from '../../shell/commonUtils/texts';
import type { ProfileRecord, ProfileUser } from '../../store/records/profile';
import { palette, themeConstants } from '../../theme';
import { ImageButton } from '../../ui/ImageButton';
import { Picture } from '../../ui/Picture';
import { Touch } from '../../ui/Touch';
import { ProfileProgressBar } from './ProfileProgressBar';

interface ProfileTabHeaderProps {
  /**
   * May be null or lack parts while nothing has been loaded yet.
   */
  profile: Partial<ProfileRecord> | null;
  /**
   * Receives the user, so that the caller can take the id and the membership flag from it.
   */
  onOwnPage: (user: ProfileUser) => void;
  /**
   * Called for a tap anywhere on the bar, whether the membership runs or not.
   */
  onMembership: () => void;
  onFollowing: () => void;
  onFollowers: () => void;
  onVisitors: () => void;
  /**
   * Called for a tap on the grey badge of a missing membership. `onNotVerified` is the same for the
   * verification.
   */
  onNotMember: () => void;
  onNotVerified: () => void;
}

/** The member's picture, name, numbers and membership. */
export function ProfileTabHeader(props: ProfileTabHeaderProps) {
  const { profile } = props;
  const user = profile?.user;
  // A user can only come from a profile, so `profile` is not null below this line and the counts
  // can be read from it directly.
  if (!user) return null;
  // Shared by the avatar and the edit button, which both lead to the member's own page.
  const openOwnPage = () => props.onOwnPage(user);
  // The placeholder for the gender lies beneath the avatar at the same position, so it shows until
  // the avatar has loaded; without an avatar a neutral picture takes the place of both. A badge
  // that the member has is a plain picture, a missing one is a button. Blank parts are dropped
  // before city and date are joined, which avoids a stray space. `profile_progress` is a
  // percentage, while the bar wants 0 to 1: 40 becomes 0.4 and fills 36 of 90, and a missing value
  // counts as 0.
  return (
    <View style={styles.header}>
      <View style={styles.person}>
        <Touch label="我的主页" style={styles.avatar} onPress={openOwnPage}>
          {user.avatar ? (
            <>
              <Picture source={user.gender ? womanPlaceholder : manPlaceholder} style={styles.picture} />
              <Picture source={{ uri: user.avatar }} style={styles.picture} />
            </>
          ) : (
            <Picture source={noAvatar} style={styles.picture} />
          )}
        </Touch>
        <View style={styles.facts}>
          <View style={styles.nameLine}>
            <Text role="heading" numberOfLines={1} style={styles.name}>
              {user.name}
            </Text>
            {user.is_vip ? (
              <Picture source={vip} label="VIP会员" />
            ) : (
              <ImageButton
                image={notVip}
                label="未开通VIP会员"
                buttonStyle={styles.missing}
                onPress={props.onNotMember}
              />
            )}
            {user.zhima_verified ? (
              <Picture source={verified} label="已实名认证" />
            ) : (
              <ImageButton
                image={notVerified}
                label="未实名认证"
                buttonStyle={styles.missing}
                onPress={props.onNotVerified}
              />
            )}
          </View>
          <Text numberOfLines={1} style={styles.origin}>
            {[user.city, user.created_at].filter(Boolean).join(' ')}
          </Text>
          <View style={styles.progress}>
            <ProfileProgressBar width={90} progress={(user.profile_progress ?? 0) / 100} />
            <Text style={styles.caption}>{phrase`资料完成度${user.profile_progress}%`}</Text>
          </View>
        </View>
        <Touch hitSlop={9} style={styles.edit} onPress={openOwnPage}>
          <Text maxFontSizeMultiplier={1.2} style={styles.editText}>
            编辑资料
          </Text>
          <Picture source={arrow} />
        </Touch>
      </View>
      <View style={styles.counts}>
        <Count label="关注" count={profile.stars_count} onPress={props.onFollowing} />
        <Count label="被关注" count={profile.stars_by_count} onPress={props.onFollowers} />
        <Count label="访客" count={profile.views_count} onPress={props.onVisitors} />
      </View>
      <MembershipBar until={user.vip_expire_date} onPress={props.onMembership} />
    </View>
  );
}

/**
 * One number with its label, the whole of it tappable. The default makes a count that is undefined
 * show as 0.
 */
const Count = ({ label, count = 0, onPress }: { label: string; count?: number; onPress: () => void }) => (
  <Touch style={styles.count} onPress={onPress}>
    <Text style={styles.number}>{count}</Text>
    <Text style={styles.caption}>{label}</Text>
  </Touch>
);

function MembershipBar({ until, onPress }: { until?: string; onPress: () => void }) {
  // Decides both the text and the button. A date ahead, such as 2999-01-01, shows the date and 续费;
  // a past or missing date shows the offer and 立即开通.
  const running = compareDate(until);
  return (
    <Touch onPress={onPress}>
      <LinearGradient
        colors={['#242424', '#484848', '#333333']}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 0 }}
        style={styles.membership}
      >
        <Picture source={crownShade} style={styles.shade} />
        <Picture source={crown} />
        <Text style={styles.membershipText}>{running ? `到期时间：${until}` : '开通会员尊享3大特权'}</Text>
        <View style={styles.membershipButton}>
          <Text style={styles.membershipButtonText}>{running ? '续费' : '立即开通'}</Text>
        </View>
      </LinearGradient>
    </Touch>
  );
}

/**
 * The components above can use these constants and `styles` although they are defined here,
 * because they run after the whole module has been evaluated.
 */
const { MAIN_COLOR, TEXT_COLOR, WHITE_COLOR } = themeConstants;
const GOLD = '#e8ba93';

/**
 * Some values depend on each other. The avatar's radius of 35 is half its 70, and its hidden
 * overflow cuts both stacked pictures to a circle. The right padding of 92 in `nameLine` keeps
 * name and badges clear of the edit button, which is positioned absolutely and takes no room in
 * the row. `missing` is 40 high and wide, but its margins of -7 on each side let it take up just
 * 26 in the line. The hidden overflow of `membership` clips the shade to the rounded corners.
 */
const styles = StyleSheet.create({
  header: { marginBottom: 10, padding: 15, paddingTop: 18, backgroundColor: WHITE_COLOR },
  person: { flexDirection: 'row' },
  avatar: { width: 70, height: 70, borderRadius: 35, overflow: 'hidden' },
  picture: { position: 'absolute', width: 70, height: 70 },
  facts: { flex: 1, marginLeft: 15, gap: 4 },
  nameLine: { flexDirection: 'row', alignItems: 'center', gap: 7, marginTop: 2, paddingRight: 92 },
  name: { flexShrink: 1, fontSize: 20, lineHeight: 26, fontWeight: 'bold', color: TEXT_COLOR },
  /** Makes the touch area larger than the small badge. */
  missing: {
    width: 40,
    height: 40,
    marginVertical: -7,
    marginHorizontal: -7,
    alignItems: 'center',
    justifyContent: 'center',
  },
  origin: { fontSize: 13, lineHeight: 18, color: palette.inkSoft },
  caption: { flexShrink: 1, fontSize: 12, lineHeight: 16, color: palette.inkSoft },
  progress: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  edit: {
    position: 'absolute',
    top: 2,
    right: 0,
    height: 26,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    paddingLeft: 11,
    paddingRight: 8,
    borderRadius: 13,
    backgroundColor: MAIN_COLOR,
  },
  editText: { fontSize: 12, lineHeight: 16, color: WHITE_COLOR },
  counts: { flexDirection: 'row', marginTop: 15, marginBottom: 12 },
  count: { flex: 1, alignItems: 'center', paddingVertical: 5 },
  number: { fontSize: 22, lineHeight: 26, fontWeight: 'bold', color: TEXT_COLOR },
  membership: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 15,
    borderRadius: 10,
    overflow: 'hidden',
  },
  shade: { position: 'absolute', top: 0, right: 0 },
  membershipText: { flex: 1, fontSize: 14, lineHeight: 20, color: GOLD },
  membershipButton: {
    paddingHorizontal: 14,
    paddingVertical: 3,
    borderWidth: 1,
    borderColor: GOLD,
    borderRadius: 14,
  },
  membershipButtonText: { fontSize: 13, lineHeight: 18, color: GOLD },
});
