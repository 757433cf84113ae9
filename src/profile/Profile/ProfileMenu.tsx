import { StyleSheet, View } from 'react-native';
import linkIcon from '../../image/tabbar_profile_bind.png';
import verificationIcon from '../../image/tabbar_profile_certification.png';
import helpIcon from '../../image/tabbar_profile_help.png';
import ideaIcon from '../../image/tabbar_profile_idea.png';
import missionIcon from '../../image/tabbar_profile_mission.png';
import trainIcon from '../../image/tabbar_profile_recommend.png';
import serviceIcon from '../../image/tabbar_profile_service.png';
import settingIcon from '../../image/tabbar_profile_setting.png';
import shareIcon from '../../image/tabbar_profile_share.png';
import topIcon from '../../image/topping-arrow.png';
import type { RouteName } from '../../shell/navigation';
import type { MenuKey, ProfileRecord } from '../../store/records/profile';
import { MenuCell } from '../../ui/MenuCell';

interface MenuRow {
  key: MenuKey;
  icon: number;
  /** The page to open. The row without one opens the customer service outside the app. */
  route?: RouteName;
  params?: object;
}

/** The two groups of rows. The server also sends `review`, which only other systems show. */
const groups: MenuRow[][] = [
  [
    { key: 'verification', icon: verificationIcon, route: 'VerificationList' },
    { key: 'zuzuduvazu', icon: trainIcon, route: 'BusIntroduction' },
    { key: 'promo', icon: topIcon, route: 'Elite', params: { version: 'user_top_card' } },
    { key: 'ideas', icon: ideaIcon, route: 'MyIdea', params: { showEdit: true } },
  ],
  [
    { key: 'notifications', icon: linkIcon, route: 'SocialBind' },
    { key: 'mission', icon: missionIcon, route: 'Mission' },
    { key: 'share', icon: shareIcon, route: 'Invitation' },
    { key: 'setting', icon: settingIcon, route: 'Setting' },
    { key: 'help', icon: helpIcon, route: 'Help' },
    { key: 'kefu', icon: serviceIcon },
  ],
];

interface ProfileMenuProps {
  menu?: Partial<ProfileRecord['menu']>;
  onPress: (row: MenuRow) => void;
}

/** The rows that the server has chosen for this member, with its texts. */
export function ProfileMenu({ menu = {}, onPress }: ProfileMenuProps) {
  return groups.map((group, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the groups are always the same
    <View key={index} style={index > 0 && styles.gap}>
      {group.map((row) => {
        const entry = menu[row.key];
        if (!entry || entry.hide) return null;
        return (
          <MenuCell
            key={row.key}
            icon={row.icon}
            title={entry.title}
            hint={row.key === 'kefu' ? undefined : entry.hint}
            highlighted={entry.highlighted}
            onPress={() => onPress(row)}
          />
        );
      })}
    </View>
  ));
}

const styles = StyleSheet.create({ gap: { marginTop: 15 } });
