/*
 * Loads one member by the route's parameters and builds the page around the result. `useMember`
 * yields the record, the error and `retry`, from which `LoadingErrorView` gets what it needs to
 * show the loading state, the error or the content. One animated value carries the scroll position
 * to the top bar. `Actions` connects the tool bar with the hooks for contact and for the menu, and
 * shows a notice while `useContact` reports a limit.
 */
import { useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import modalElite from '../../image/modal_elite.png';
import modalVerification from '../../image/modal_verification.png';
import { nativeDriver } from '../../platform/motion';
import { getSkeletonImage } from '../../shell/commonUtils';
import type { Navigation, ScreenProps } from '../../shell/navigation';
import { shareMember } from '../../shell/shareMember';
import { useAppSelector } from '../../shell/store';
import type { MemberRecord } from '../../store/records/member';
import { themeConstants } from '../../theme';
import { TopBar } from '../../ui/bars/TopBar';
import { LoadingErrorView } from '../../ui/LoadingErrorView';
import { TipModal } from '../../ui/layers/TipModal';
import { HomeDetailToolBar } from './HomeDetailToolBar';
import { limitPrompt } from './limitPrompt';
import { Header, Sections } from './Sections';
import { useContact } from './useContact';
import { useMember } from './useMember';
import { useMore } from './useMore';

/** A member's page, as other members see it. */
export default function HomeDetail({ navigation, route }: ScreenProps<'HomeDetail'>) {
  const { isVip, afterUnBlock } = route.params;
  const { member, error, loading, retry } = useMember(route.params);
  // The lazy initializer creates the value once, so the scroll event and the top bar keep sharing
  // the same object across renders.
  const [offset] = useState(() => new Animated.Value(0));
  const outline = getSkeletonImage('Home', isVip);
  // A record can be in the store although loading has failed, so having `member` alone isn't
  // enough to show the actions.
  const shown = member && !error;
  // Until the record arrives, the route's `isVip` decides the colour, then the record's own flag
  // does. With `isVip` true and `is_vip` false, the bar would start in yellow and change to the
  // main colour.
  const top = (member ? member.is_vip : isVip) ? YELLOW_BACK_COLOR : MAIN_COLOR;
  return (
    <View style={styles.page}>
      <TopBar
        offset={offset}
        title={member ? `${member.name}的主页` : ''}
        ground={shown || (loading && outline) ? top : undefined}
        onBack={navigation.goBack}
        onShare={member && (() => shareMember(member))}
      />
      <LoadingErrorView
        loading={loading}
        loaded={!!member}
        error={error}
        skeletonImage={outline}
        onRetry={retry}
      >
        <Animated.ScrollView
          style={styles.scroller}
          scrollEventThrottle={30}
          onScroll={Animated.event([{ nativeEvent: { contentOffset: { y: offset } } }], {
            useNativeDriver: nativeDriver,
          })}
        >
          {member ? (
            <>
              <Header member={member} navigation={navigation} />
              <Sections member={member} navigation={navigation} />
            </>
          ) : null}
        </Animated.ScrollView>
      </LoadingErrorView>
      {shown && member.friend_status !== 'self' ? (
        <Actions member={member} navigation={navigation} afterUnBlock={afterUnBlock} />
      ) : null}
    </View>
  );
}

interface ActionsProps {
  member: MemberRecord;
  navigation: Navigation;
  afterUnBlock?: (memberId: number) => void;
}

/** The tool bar, and the notice about a reached daily limit. */
function Actions({ member, navigation, afterUnBlock }: ActionsProps) {
  const adding = useAppSelector(({ Home }) => Home.adding);
  const onMore = useMore(member, navigation, afterUnBlock);
  // What remains in `actions` goes to the tool bar as its handlers and the `following` flag.
  const { limit, closeLimit, ...actions } = useContact(member, navigation);
  // `limit` is undefined while there is nothing to report. The fallback 'contact' then only
  // supplies texts for the hidden modal, since `visible` tests `limit` itself.
  const { route, verification, ...texts } = limitPrompt(member.current_user_role, limit ?? 'contact');

  // `limit` is a constant of this render, so it still holds the reached limit after `closeLimit`.
  // Without a route the button merely closes the notice. Only 'Elite' is told through `entry`
  // which limit led there.
  function confirm() {
    closeLimit();
    if (!route) return;
    const params = route === 'Elite' ? { entry: limit } : undefined;
    navigation.navigate('Profile', { screen: route, params });
  }

  return (
    <>
      <HomeDetailToolBar
        {...actions}
        friendStatus={member.friend_status}
        followStatus={member.star_status}
        isVip={member.is_vip}
        adding={adding}
        onMore={onMore}
      />
      <TipModal
        {...texts}
        visible={limit !== undefined}
        icon={verification ? modalVerification : modalElite}
        onClose={closeLimit}
        onConfirm={confirm}
      />
    </>
  );
}

/**
 * `HomeDetail` uses these colours above their declaration. That works because its body runs only
 * at render time, after the whole module has been evaluated.
 */
const { MAIN_COLOR, YELLOW_BACK_COLOR, WHITE_COLOR } = themeConstants;
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: WHITE_COLOR },
  scroller: { flex: 1 },
});
