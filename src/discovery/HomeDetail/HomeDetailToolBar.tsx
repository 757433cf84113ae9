/*
 * Draws the row of actions from props alone and holds no state. The friend status chooses both the
 * title and the handler of the last button, so one button serves for messaging, requesting and
 * accepting. `following` and `adding` each mark one button as working.
 */
import { StyleSheet, View } from 'react-native';
import followIcon from '../../image/tool_follow.png';
import followedIcon from '../../image/tool_follow_selected.png';
import moreIcon from '../../image/tool_more.png';
import type { MemberRecord } from '../../store/records/member';
import { palette, themeConstants } from '../../theme';
import { Tool } from '../../ui/bars/Tool';
import { RoundButton } from '../../ui/RoundButton';

interface HomeDetailToolBarProps {
  /** Empty for guests, and until the part of the record about the viewer has loaded. */
  friendStatus: MemberRecord['friend_status'];
  followStatus?: boolean;
  isVip?: boolean;
  following: boolean;
  /** A friend request is being sent or accepted. */
  adding: boolean;
  onMore: () => void;
  onFollow: () => void;
  onContact: () => void;
  /**
   * Called for 'none' as well as for 'pending', so the handler itself has to tell a new request
   * from an acceptance.
   */
  onAddFriend: () => void;
  onMessage: () => void;
}

/**
 * A status without an entry here has no title, and without a title the button isn't drawn. The
 * empty status and 'self' are such cases. 'waiting' has a title, but its button is disabled.
 */
const FRIEND_TITLES: Record<string, string> = {
  friended: '发私信',
  waiting: '等待通过',
  pending: '接受好友',
  none: '加好友',
};

/** The bar with actions at the foot of a member's page. */
export function HomeDetailToolBar(props: HomeDetailToolBarProps) {
  const { friendStatus = '', followStatus, following, isVip } = props;
  const title = FRIEND_TITLES[friendStatus];
  return (
    <View style={styles.bar}>
      <Tool title="更多" icon={moreIcon} onPress={props.onMore} />
      <Tool
        title={followStatus ? '已关注' : '关注'}
        icon={followStatus ? followedIcon : followIcon}
        busy={following}
        onPress={props.onFollow}
      />
      <RoundButton
        title="极速联系"
        buttonStyle={[styles.button, styles.contact]}
        titleStyle={styles.title}
        onPress={props.onContact}
      />
      {title ? (
        <RoundButton
          title={title}
          disable={friendStatus === 'waiting'}
          loading={props.adding}
          buttonStyle={[styles.button, isVip ? styles.golden : styles.friend]}
          titleStyle={[styles.title, isVip && friendStatus !== 'waiting' && styles.onGold]}
          onPress={friendStatus === 'friended' ? props.onMessage : props.onAddFriend}
        />
      ) : null}
    </View>
  );
}

/**
 * Both round buttons have `flex: 1` and so divide their space evenly. `contact` must follow
 * `button` in the style array, because its left margin of 5 replaces the 10.
 */
const styles = StyleSheet.create({
  bar: {
    height: 58,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 10,
    paddingRight: 15,
    borderTopWidth: 1,
    borderTopColor: themeConstants.LINE_BORDER_COLOR,
    backgroundColor: themeConstants.WHITE_COLOR,
  },
  button: { flex: 1, height: 40, marginLeft: 10, borderRadius: 5 },
  title: { fontWeight: 'bold' },
  contact: { marginLeft: 5, backgroundColor: '#464b55' },
  friend: { backgroundColor: themeConstants.MAIN_COLOR },
  golden: { backgroundColor: themeConstants.YELLOW_BACK_COLOR },
  onGold: { color: palette.onGold },
});
