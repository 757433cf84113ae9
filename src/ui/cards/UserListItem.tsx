/*
 * Lays out a member as an avatar, a name row and a role, with an optional visit time or button at
 * the right. The visit time is part of the pressable area, but the button stands beside it, so
 * that the two presses stay separate. The row keeps no state of its own; even the button's loading
 * state comes with the record.
 */
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import noAvatar from '../../image/no_avatar.png';
import { screenWidth } from '../../shell/commonUtils/metrics';
import type { MemberSummary } from '../../store/records/common';
import { themeConstants } from '../../theme';
import { Button, ButtonType } from '../Button';
import { fontScale } from '../bars/WideRow';
import { commonStyles } from '../commonStyles';
import { FallbackImage } from '../FallbackImage';
import { memoRow } from '../memoRow';
import { Touch } from '../Touch';
import { UserNameRow } from './UserNameRow';

interface UserListItemProps {
  itemData: Partial<MemberSummary> & {
    /**
     * Shown only with `hasRight` and without `isButton`. Its column is 80 wide even if the value
     * is missing.
     */
    last_visited_at?: string;
    /** Set by the app while the button's request runs. */
    loading?: boolean;
  };
  onPress?: () => void;
  containerStyle?: StyleProp<ViewStyle>;
  /**
   * Passed on to the name row, but dropped if a button leaves too little room.
   */
  showAccAt?: boolean;
  /** Shows the time of the visit or, with `isButton`, a button. */
  hasRight?: boolean;
  /**
   * Has no effect without `hasRight`.
   */
  isButton?: boolean;
  /**
   * A missing or empty title becomes '取消关注'.
   */
  buttonTitle?: string;
  /**
   * Runs for the button whatever its title says, so a list with another `buttonTitle` passes its
   * own action here.
   */
  onUnfollow?: () => void;
}

/** A compact row for a member, for example in the list of followers, visitors or blocked members. */
export const UserListItem = memoRow(function UserListItem(props: UserListItemProps) {
  const { itemData: member, hasRight, isButton } = props;
  // On a narrow screen, or with enlarged texts, the name needs the room.
  const roomForVisit = screenWidth >= 360 * fontScale || !(hasRight && isButton);
  // `roomForVisit` can only be false in a row with a button. With a `fontScale` of 1.2 the limit
  // is 360 * 1.2 = 432, so a screen 390 wide leaves out the last access, and one 440 wide keeps
  // it.
  return (
    <View style={[styles.row, props.containerStyle]}>
      <Touch style={styles.member} onPress={props.onPress}>
        <FallbackImage source={{ uri: member.avatar }} alt={noAvatar} style={styles.avatar} />
        <View style={styles.texts}>
          <UserNameRow data={member} fewBadges showAccAt={props.showAccAt && roomForVisit} />
          <Text numberOfLines={1} style={[commonStyles.font_13_nrl_gry, styles.role]}>
            {member.status_role || '未透露当前经历'}
          </Text>
        </View>
        {hasRight && !isButton ? <Text style={styles.time}>{member.last_visited_at}</Text> : null}
      </Touch>
      {hasRight && isButton ? (
        <Button
          type={ButtonType.ghost}
          title={props.buttonTitle || '取消关注'}
          buttonStyle={styles.button}
          titleStyle={styles.buttonTitle}
          indicatorColor={themeConstants.ASSIST_COLOR}
          loading={member.loading}
          onPress={props.onUnfollow}
        />
      ) : null}
    </View>
  );
});

/**
 * `member` stretches over the full height of the row, so the space above and below the texts can
 * be pressed too. The texts need 22 for the name and 18 for the role, and the minimum of 45 leaves
 * 5 between them. The avatar's radius is half its size, which makes it a circle.
 */
const styles = StyleSheet.create({
  row: { width: '100%', minHeight: 70, flexDirection: 'row', alignItems: 'center' },
  member: { flex: 1, alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center' },
  avatar: { width: 35, height: 35, marginRight: 15, borderRadius: 17.5 },
  texts: { flex: 1, minHeight: 45, justifyContent: 'space-between' },
  role: { lineHeight: 18 },
  time: {
    width: 80,
    marginLeft: 15,
    fontSize: themeConstants.MINITEXT_FONT,
    lineHeight: 16,
    color: themeConstants.ASSIST_COLOR,
    textAlign: 'right',
  },
  button: {
    width: 'auto',
    minWidth: 70,
    paddingHorizontal: 4,
    marginLeft: 15,
    borderColor: themeConstants.LINE_BORDER_COLOR,
  },
  buttonTitle: { color: themeConstants.ASSIST_COLOR },
});
