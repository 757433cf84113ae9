/*
 * Joins the header and the menu into the profile tab and decides where each tap leads. The data
 * takes one path: `load` sends the request, the store keeps the answer, and the selectors hand it
 * to both parts. `load` runs on focus, on a pull and on a retry. Once a profile is in the store,
 * it stays on screen during later loads and even if one of them fails.
 */
import { useCallback, useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { alert } from '../../platform/dialogs';
import type { ScreenProps } from '../../shell/navigation';
import { useAppSelector, useSend } from '../../shell/store';
import { fetchProfileData } from '../../store/actions/profileActions';
import { themeConstants } from '../../theme';
import { TAB_BAR_SPACE, TabBarFade } from '../../ui/bars/TabBarFade';
import { LoadingErrorView } from '../../ui/LoadingErrorView';
import { Refresh } from '../../ui/lists/Refresh';
import { askCustomerService } from './customerService';
import { ProfileMenu } from './ProfileMenu';
import { ProfileTabHeader } from './ProfileTabHeader';

/** The profile tab: the member's status, and a menu of everything that belongs to the member. */
export default function Profile({ navigation }: ScreenProps<'Profile'>) {
  const send = useSend();
  const profile = useAppSelector((state) => state.Profile.profile);
  const loading = useAppSelector((state) => state.Profile.profileLoading);
  const error = useAppSelector((state) => state.Profile.profileError);
  // Separate from `loading`, so that the pull indicator turns for a pull and not for the load on
  // each focus.
  const [refreshing, setRefreshing] = useState(false);

  // Keeps its identity between renderings, otherwise the effect below would register its listener
  // again each time. `addListener` returns the function that removes the listener, and the effect
  // passes it on as its cleanup.
  const load = useCallback(() => send(fetchProfileData()), [send]);
  // Loads the profile whenever the tab is shown: other pages or the service may have changed it.
  useEffect(() => navigation.addListener('focus', load), [navigation, load]);

  async function refresh() {
    setRefreshing(true);
    await load();
    setRefreshing(false);
  }

  // Used by the membership bar directly, and by the grey badge after the member has agreed in a
  // dialog.
  const openMembership = () => navigation.navigate('Elite', { version: 'short', entry: 'profile' });
  const offerMembership = () =>
    alert(null, '你还未开通VIP会员服务，开通会员享更多权益哦！', [
      { text: '取消', style: 'cancel' },
      { text: '去开通', onPress: openMembership },
    ]);
  const offerVerification = () =>
    alert(null, '你还未通过实名认证，一键认证，合伙我们是认真的！', [
      { text: '取消', style: 'cancel' },
      { text: '去认证', onPress: () => navigation.navigate('VerificationList') },
    ]);

  // Loading and error reach the surrounding view just while there is no profile. With one at hand,
  // the error is withheld and the content stays.
  return (
    <View style={styles.page}>
      <LoadingErrorView
        loading={loading && !profile}
        error={profile ? undefined : error}
        loaded={!!profile}
        onRetry={load}
      >
        <ScrollView
          contentContainerStyle={styles.content}
          refreshControl={<Refresh refreshing={refreshing} onRefresh={refresh} />}
        >
          <ProfileTabHeader
            profile={profile}
            onOwnPage={({ id, is_vip }) =>
              navigation.navigate('CurrentProfile', { userId: id, isVip: is_vip })
            }
            onMembership={openMembership}
            onFollowing={() => navigation.navigate('FollowingUser')}
            onFollowers={() => navigation.navigate('FollowerUser')}
            onVisitors={() =>
              navigation.navigate('VisitorUser', {
                adaptor: { title: '<->', noMoreTitle: '- 已显示全部访客 -' },
              })
            }
            onNotMember={offerMembership}
            onNotVerified={offerVerification}
          />
          <ProfileMenu
            menu={profile?.menu}
            onPress={({ route, params }) => {
              // A row without a route is the customer service, which takes its chat or id from the
              // profile. The empty object stands in for a null profile.
              if (route) navigation.navigate(route, params);
              else askCustomerService(profile ?? {});
            }}
          />
        </ScrollView>
      </LoadingErrorView>
      <TabBarFade color={themeConstants.DIVISION_BACK_COLOR} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.DIVISION_BACK_COLOR },
  content: { paddingBottom: TAB_BAR_SPACE },
});
