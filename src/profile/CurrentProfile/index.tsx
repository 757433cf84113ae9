/*
 * Requests the member's record on each visit and shows it as scrolling sections below a bar.
 * `asked` and the store's loading and error values decide between skeleton, error and content. The
 * same `load` serves the first request, the retry and `useMembershipStart`. The scroll view writes
 * its position to `offset`, which the bar receives as well.
 */
import { useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { nativeDriver } from '../../platform/motion';
import { getSkeletonImage } from '../../shell/commonUtils';
import { member as own } from '../../shell/member';
import type { ScreenProps } from '../../shell/navigation';
import { shareMember } from '../../shell/shareMember';
import { store, useAppSelector, useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { fetchProfileDetail } from '../../store/actions/profileActions';
import { themeConstants } from '../../theme';
import { TopBar } from '../../ui/bars/TopBar';
import { LoadingErrorView } from '../../ui/LoadingErrorView';
import { useMembershipStart } from '../../ui/useMembershipStart';
import { Sections } from './Sections';

/** The member's own page as others see it, with links to its editors. */
export default function CurrentProfile({ navigation, route }: ScreenProps<'CurrentProfile'>) {
  const { userId = '', pid, isVip } = route.params;
  const send = useSend();
  const detail = useAppSelector((state) => state.Profile.detail);
  const error = useAppSelector((state) => state.Profile.detailError);
  const loading = useAppSelector((state) => state.Profile.detailLoading);
  // Kept in state so that the scroll view and the bar share one value through all renders. The
  // function creates it only on the first.
  const [offset] = useState(() => new Animated.Value(0));
  // The skeleton shows only on the first visit. Later the record is in the store already.
  const [known] = useState(() => !!store.getState().Profile.detail?.name);
  // Becomes true when the first request ends, whether it succeeds or fails, and stays true during
  // later ones.
  const [asked, setAsked] = useState(false);

  // Ignores `userId` for members: a link may contain somebody else's, whose page can't be edited.
  const load = () => send(fetchProfileDetail(own.id || userId, pid));
  useOnce(() => {
    load().finally(() => setAsked(true));
  });
  useMembershipStart(load);

  const outline = getSkeletonImage('Home', isVip);
  // A record from an earlier visit is held back until the first request has ended, and an error
  // hides it even though the store may still have it.
  const member = asked && !error ? detail : null;
  const waiting = !asked && !known;
  // Until the record can be shown, the colour follows `isVip` from the route, as the skeleton
  // does. After that the record decides.
  const ground = (member ? member.is_vip : isVip)
    ? themeConstants.YELLOW_BACK_COLOR
    : themeConstants.MAIN_COLOR;
  // `loaded` is false only when a request has ended, none is running and there is no member to
  // show. During a retry it is therefore true again. The bar gets its colour only above content or
  // a skeleton, not above an error.
  return (
    <View style={styles.page}>
      <TopBar
        offset={offset}
        title="我的主页"
        ground={member || (waiting && outline) ? ground : undefined}
        onBack={navigation.goBack}
        onShare={member ? () => shareMember(member) : undefined}
      />
      <LoadingErrorView
        loading={waiting}
        loaded={!!member || !asked || loading}
        error={asked && error}
        skeletonImage={outline}
        onRetry={load}
      >
        {member ? (
          <Animated.ScrollView
            style={styles.scroller}
            scrollEventThrottle={30}
            onScroll={Animated.event([{ nativeEvent: { contentOffset: { y: offset } } }], {
              useNativeDriver: nativeDriver,
            })}
          >
            <Sections member={member} navigation={navigation} />
          </Animated.ScrollView>
        ) : null}
      </LoadingErrorView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.WHITE_COLOR },
  scroller: { flex: 1 },
});
