/*
 * Shows one listing with a top bar, a scrolling body and a button below it. `useListing` supplies
 * the listing, the failure flag and the retry, and until there is a listing the loading view takes
 * the place of the body. The scroll offset reaches the top bar through one shared animated value.
 * A picture handed up by the materials opens in the viewer, which is mounted outside the loading
 * view.
 */
import { useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { alert } from '../../platform/dialogs';
import { nativeDriver } from '../../platform/motion';
import { askShareTarget, UMShareModule } from '../../platform/UMShareModule';
import { bottomSafeHeight, getSkeletonImage, statusBarHeight } from '../../shell/commonUtils';
import { passes } from '../../shell/gate';
import { member } from '../../shell/member';
import type { ScreenProps } from '../../shell/navigation';
import type { RecruitRecord } from '../../store/records/recruit';
import { themeConstants } from '../../theme';
import { TopBar } from '../../ui/bars/TopBar';
import { LoadingErrorView } from '../../ui/LoadingErrorView';
import { PictureViewer, type Viewed } from '../../ui/pictures/PictureViewer';
import { RoundButton } from '../../ui/RoundButton';
import { useWechatInstalled } from '../../ui/useWechatInstalled';
import { Banner } from './Banner';
import { Facts, Head } from './Facts';
import { Materials } from './Materials';
import { useListing } from './useListing';

/**
 * The target is asked for first and the status is checked after the choice, so a listing that
 * isn't active ends in a message and nothing is shared.
 */
const share = (listing: RecruitRecord) =>
  askShareTarget((target) => {
    const { status, banner, share_url: link = '', title, slogan } = listing;
    if (status !== 'active') return alert('', '项目未上线，暂时无法分享', [{ text: '好的' }]);
    UMShareModule.share('Kinmora项目分享', banner, link, `${title} - ${slogan}`, target);
  });

/** The page of a business that looks for partners. Members can apply, and its owner can manage it. */
export default function RecruitDetail({ navigation, route }: ScreenProps<'RecruitDetail'>) {
  // `listing` is undefined while the store holds another page's record, so the code below must
  // work without it.
  const { listing, failed, load } = useListing(route.params, navigation);
  // The state keeps one animated value for the life of the page. A new one on each render would
  // cut the link between the scroll view and the bar.
  const [offset] = useState(() => new Animated.Value(0));
  const [viewed, setViewed] = useState<Viewed>();
  const wechat = useWechatInstalled();

  // Hands on the callback that this page was opened with. The applicants page calls it after it
  // has cleared the unread mark.
  const openApplicants = () =>
    navigation.navigate('RecruitUserList', {
      adaptor: { title: '报名列表' },
      recruitId: route.params.recruitId,
      callBack: route.params.callBack,
    });

  // A listing that is present wins over a failed request: `error` needs both a failure and no
  // listing, so a failed refresh leaves the old content on the screen. Sharing is offered only
  // with a listing and WeChat installed.
  return (
    <View style={styles.page}>
      <TopBar
        offset={offset}
        title={listing?.title ?? ''}
        onBack={navigation.goBack}
        onShare={listing && wechat ? () => share(listing) : undefined}
      />
      <LoadingErrorView
        loading={!listing && !failed}
        loaded={!!listing}
        error={!listing && failed}
        skeletonImage={getSkeletonImage('Idea')}
        onRetry={load}
      >
        {listing ? (
          <>
            <Animated.ScrollView
              style={styles.scroll}
              scrollEventThrottle={30}
              onScroll={Animated.event([{ nativeEvent: { contentOffset: { y: offset } } }], {
                useNativeDriver: nativeDriver,
              })}
            >
              <Banner listing={listing} navigation={navigation} />
              <Head listing={listing} onApplicants={openApplicants} />
              <Facts listing={listing} />
              <Materials listing={listing} navigation={navigation} onView={setViewed} />
            </Animated.ScrollView>
            <BottomButton listing={listing} navigation={navigation} />
          </>
        ) : null}
      </LoadingErrorView>
      <PictureViewer viewed={viewed} onClose={() => setViewed(undefined)} />
    </View>
  );
}

type BottomButtonProps = Pick<ScreenProps, 'navigation'> & { listing: RecruitRecord };

/** The action that the service offers this member. */
function BottomButton({ listing, navigation }: BottomButtonProps) {
  const { id, bottom_action: action, bottom_title: title, form } = listing;
  // No action means no button at all. An action without an entry in `steps` still shows its title,
  // but the button is disabled.
  if (!action) return null;
  // `apply` has to pass the login gate before the form opens, and if it doesn't, nothing more
  // happens here. `edit` goes straight to its page.
  const steps: Partial<Record<typeof action, () => void>> = {
    apply() {
      if (passes({ login: !!member.token }, navigation))
        navigation.navigate('EventRegister', { form, recruitId: id });
    },
    edit: () => navigation.navigate('EditRecruit', { recruitId: id, isFromDetail: true }),
  };
  return (
    <RoundButton
      title={title}
      disable={!steps[action]}
      buttonStyle={styles.button}
      titleStyle={styles.buttonTitle}
      onPress={steps[action]}
    />
  );
}

const { MAIN_COLOR, SUBTITLE_FONT, WHITE_COLOR } = themeConstants;
/**
 * The button grows by the safe area at the bottom. With an area of 34 it is 74 high, 34 of that is
 * padding and 40 is left for the title. Without one it is 50 high.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: WHITE_COLOR },
  /** The picture starts behind the status bar. */
  scroll: { marginTop: -statusBarHeight },
  button: {
    width: '100%',
    height: bottomSafeHeight ? 40 + bottomSafeHeight : 50,
    paddingBottom: bottomSafeHeight,
    borderRadius: 0,
    backgroundColor: MAIN_COLOR,
  },
  buttonTitle: { fontSize: SUBTITLE_FONT, fontWeight: 'bold' },
});
