import type { ReactNode } from 'react';
import {
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import noAvatar from '../../image/no_avatar.png';
import type { Navigation } from '../../shell/navigation';
import type { MemberSummary } from '../../store/records/common';
import { themeConstants } from '../../theme';
import { FallbackImage } from '../FallbackImage';
import { Touch } from '../Touch';
import { UserNameRow } from './UserNameRow';
import { UserRoleRow } from './UserRoleRow';

interface UserSummaryRowProps {
  /** If the record isn't a member but for example a comment, `user_id` identifies the member. */
  data: Partial<MemberSummary> & { id?: number; user_id?: number };
  navigation?: Pick<Navigation, 'navigate'>;
  /** Called instead of opening the member's page. */
  onPress?: () => void;
  /** Shows the last visit, unless this is false. */
  showAccAt?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
  avatarStyle?: StyleProp<ImageStyle>;
  nameTextStyle?: StyleProp<TextStyle>;
  /** Shown below the role. */
  attachedView?: ReactNode;
}

/** A member's picture, name and role. A tap opens the member's page. */
export function UserSummaryRow(props: UserSummaryRowProps) {
  const { data, navigation, showAccAt = true, attachedView } = props;
  return (
    <Touch
      style={[styles.row, props.containerStyle]}
      onPress={
        props.onPress ?? (() => navigation?.navigate('HomeDetail', { userId: data.user_id ?? data.id }))
      }
    >
      <FallbackImage
        source={{ uri: data.avatar }}
        alt={noAvatar}
        style={[styles.avatar, props.avatarStyle]}
      />
      <View style={styles.texts}>
        <UserNameRow data={data} showAccAt={showAccAt} nameTextStyle={props.nameTextStyle} />
        <UserRoleRow data={data} />
        {attachedView ? <View style={styles.attached}>{attachedView}</View> : null}
      </View>
    </Touch>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    paddingBottom: 10,
    borderBottomWidth: 1,
    borderBottomColor: themeConstants.DIVISION_BACK_COLOR,
    backgroundColor: themeConstants.WHITE_COLOR,
  },
  avatar: { width: 45, height: 45, borderRadius: 22.5 },
  texts: { flex: 1, marginLeft: 15, gap: 3 },
  attached: { flexDirection: 'row' },
});
