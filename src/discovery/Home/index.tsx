/*
 * Renders a paged list of mixed rows and guards the actions that need a signed-in member. Rows,
 * loading flags and load callbacks come from `useHomeList` and go into `RefreshList` as one spread
 * object, while `renderItem` chooses a card by the row's `type`. Partner cards act through
 * `openRow`, `playVideo` and `ignore`, which share one `gate` built on each render from the login
 * state and the server's alert. `useFadingBar` links the list to the navigation bar: the list gets
 * its scroll handler, the bar its `bar` props.
 */
import { StyleSheet, View } from 'react-native';
import agentIcon from '../../image/agent_terminal_icon.png';
import skeleton from '../../image/skeleton_rows_user.png';
import { alert } from '../../platform/dialogs';
import { passes } from '../../shell/gate';
import { member } from '../../shell/member';
import type { ScreenProps } from '../../shell/navigation';
import { useAppSelector, useSend } from '../../shell/store';
import { tabTitles } from '../../shell/tabTitles';
import { ignoreUser } from '../../store/actions/homeActions';
import type { HomeRow } from '../../store/records/home';
import { AnimatedNavigationBar } from '../../ui/bars/AnimatedNavigationBar';
import { FloatingTextButton } from '../../ui/bars/FloatingTextButton';
import { TAB_BAR_SPACE, TabBarFade } from '../../ui/bars/TabBarFade';
import { useFadingBar } from '../../ui/bars/useFadingBar';
import { PartnerCard } from '../../ui/cards/PartnerCard';
import { ImageButton } from '../../ui/ImageButton';
import { LoginFooter } from '../../ui/lists/LoginFooter';
import { RefreshList } from '../../ui/lists/RefreshList';
import { RowGap } from '../../ui/Separator';
import { usePageVisits } from '../../ui/usePageVisits';
import { HomeModals } from '../HomeModals';
import { openRow, playVideo } from '../openRow';
import { HomeListHeader } from './HomeListHeader';
import { HomeQuestionCard } from './HomeQuestionCard';
import { HomeTagPickerCard } from './HomeTagPickerCard';
import { useAgentEntry } from './useAgentEntry';
import { useHomeList } from './useHomeList';
import { useLogin } from './useLogin';
import { useUnreadCounters } from './useUnreadCounters';

/** The first tab: members whom the service recommends as partners. */
export default function Home({ navigation, route }: ScreenProps<'Home'>) {
  const send = useSend();
  const login = useLogin();
  const serverAlert = useAppSelector(({ Home }) => Home.alert);
  const unreadMoments = useAppSelector(({ Home }) => Home.unreadMomentNotifications);
  const list = useHomeList(route.params.fetched);
  const { onScroll, bar } = useFadingBar();
  const agentEntry = useAgentEntry();
  useUnreadCounters();
  usePageVisits(navigation, 'RecommendationPage');

  const gate = { login, alert: serverAlert };
  // Returns the press handler, so the login check runs at the moment of the tap and not while
  // rendering. `step` runs only if `passes` lets it. Unlike `gate`, this check leaves out the
  // server's alert.
  const forMembers = (step: () => void) => () => {
    if (passes({ login }, navigation)) step();
  };
  // `||` turns an empty id into undefined, so the profile page receives no id instead of an empty
  // one.
  const openSelf = () =>
    navigation.navigate('Profile', { screen: 'CurrentProfile', params: { userId: member.id || undefined } });

  // The gate comes first, so a viewer who fails it never gets to choose a reason. Nothing is sent
  // until one is tapped. The button's text is also the reason passed to `ignoreUser`, so changing
  // a label changes what is sent.
  function ignore(id: number) {
    if (!passes(gate, navigation)) return;
    const reasons = ['重复推荐', '不感兴趣'];
    alert('请选择屏蔽理由', '', [
      ...reasons.map((reason) => ({ text: reason, onPress: () => void send(ignoreUser(id, reason)) })),
      { text: '取消', style: 'cancel' },
    ]);
  }

  // Rows of type 'tags' and 'question' return early, and whatever falls through is drawn as a
  // partner. A new row type needs its own branch before the last return.
  function renderItem({ item }: { item: HomeRow }) {
    if (item.type === 'tags') return <HomeTagPickerCard tags={item} />;
    if (item.type === 'question') {
      // Only the link 'profile' leads to the member's own profile. Any other value, or none, opens
      // the list of verifications.
      const open = () =>
        item.button_link === 'profile'
          ? openSelf()
          : navigation.navigate('Profile', { screen: 'VerificationList' });
      return <HomeQuestionCard itemData={item} onPress={open} />;
    }
    return (
      <PartnerCard
        showIgnore
        itemData={item}
        onPress={() => openRow(item, navigation, gate)}
        onVideo={() => playVideo(item, navigation, gate)}
        onLongPress={() => ignore(item.id)}
      />
    );
  }

  return (
    <View style={styles.page}>
      {/* The floating buttons come before the list, because the Tab key would hardly get past its end. */}
      <AnimatedNavigationBar
        {...bar}
        title={tabTitles.Home}
        onSearch={forMembers(() => navigation.navigate('SearchUser'))}
      />
      {agentEntry ? (
        <ImageButton
          image={agentIcon}
          label="进入智能终端"
          buttonStyle={styles.agent}
          imageStyle={styles.agentIcon}
          onPress={() => navigation.navigate('AgentTerminal')}
        />
      ) : null}
      <FloatingTextButton
        title="动态"
        unreadCount={unreadMoments}
        onPress={forMembers(() => navigation.push('Moments'))}
      />
      <RefreshList
        {...list}
        skeletonImage={skeleton}
        // Two rows fill the screen below the tall header. Each further one delays the first tab.
        initialNumToRender={2}
        renderItem={renderItem}
        ItemSeparatorComponent={RowGap}
        ListHeaderComponent={<HomeListHeader navigation={navigation} />}
        ListFooterComponent={login ? null : <LoginFooter onPress={() => navigation.navigate('Signup')} />}
        onScroll={onScroll}
        contentContainerStyle={styles.content}
      />
      <TabBarFade />
      <HomeModals navigation={navigation} onSelf={openSelf} />
    </View>
  );
}

/**
 * `agent` needs its `zIndex` because the button precedes the list in the tree, and later siblings
 * are otherwise drawn on top. `content` keeps the last row clear of the tab bar.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { paddingBottom: TAB_BAR_SPACE },
  agent: {
    position: 'absolute',
    left: 15,
    bottom: 90,
    zIndex: 10,
    borderRadius: 13,
    boxShadow: '0 0 0 3px #ffffff, 0 4px 14px rgba(27, 42, 80, 0.2)',
  },
  agentIcon: { width: 52, height: 52, borderRadius: 13 },
});
