/*
 * Builds everything above the partner list from the Home part of the store, and leaves out the
 * banners, the notice or the project when there is no data for them. Presses on the search, a
 * banner or the project first pass a login check, while the notice and the project's video skip it
 * here. Banners and the notice share one way to open their target. The greeting is a separate
 * component that reads its own store values.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import logo from '../../image/home_nav_logo.png';
import { UMAnalyticsModule } from '../../platform/UMAnalyticsModule';
import { screenWidth } from '../../shell/commonUtils';
import { passes } from '../../shell/gate';
import { NotificationHandler } from '../../shell/NotificationHandler';
import type { Navigation } from '../../shell/navigation';
import { useAppSelector, useSend } from '../../shell/store';
import { closeNoticeBar } from '../../store/actions/homeActions';
import type { Redirect } from '../../store/records/common';
import { palette, themeConstants } from '../../theme';
import { HeaderBar } from '../../ui/bars/HeaderBar';
import { NoticeBar } from '../../ui/bars/NoticeBar';
import { PartnerCard } from '../../ui/cards/PartnerCard';
import { Picture } from '../../ui/Picture';
import { BannerSwiper } from '../../ui/pictures/BannerSwiper';
import { Separator } from '../../ui/Separator';
import { TextButton } from '../../ui/TextButton';
import { useWechatInstalled } from '../../ui/useWechatInstalled';
import { playVideo } from '../openRow';
import { HomeCategoryMenu } from './HomeCategoryMenu';
import { useLogin } from './useLogin';

/** The part above the list of partners: search, banners, notice, shortcuts, greeting and a promoted listing. */
export const HomeListHeader = memo(function HomeListHeader({ navigation }: { navigation: Navigation }) {
  const send = useSend();
  const login = useLogin();
  const banners = useAppSelector(({ Home }) => Home.banners);
  const notice = useAppSelector(({ Home }) => Home.noticeTxt);
  const navs = useAppSelector(({ Home }) => Home.navs);
  const project = useAppSelector(({ Home }) => Home.project);

  // Treats a press like an opened notification, so banners and the notice need no navigation rules
  // of their own.
  const follow = (redirect?: Redirect) =>
    NotificationHandler.handleNotification({ redirect, navigator: navigation, currentRoute: 'Home' });
  // Returns a handler and runs nothing yet. The check happens at the press, and the step follows
  // only if passes allows it. The banner handler needs the redirect from its argument, so it
  // builds the guarded handler and calls it at once.
  const forMembers = (step: () => void) => () => {
    if (passes({ login }, navigation)) step();
  };

  return (
    <View>
      <HeaderBar
        headerBarStyle={styles.bar}
        leftElement={<Picture source={logo} label="Kinmora" />}
        placeholder="搜合伙人"
        onSearch={forMembers(() => {
          UMAnalyticsModule.onEvent('enter_home_search');
          navigation.navigate('SearchUser');
        })}
      />
      {banners?.length ? (
        <BannerSwiper
          data={banners}
          autoplay
          hasTextButton
          swiperStyle={styles.banners}
          scrollViewStyle={styles.banner}
          scrollViewItemStyle={styles.cover}
          onBanner={({ redirect }) => forMembers(() => follow(redirect))()}
        />
      ) : null}
      {notice ? (
        <NoticeBar
          show
          title={`${notice}  查看>>`}
          titleStyle={styles.notice}
          storeKey="last_close_vip_date"
          onPress={() => follow({ check_official_notifications: true })}
          onClose={() => send(closeNoticeBar())}
        />
      ) : null}
      <HomeCategoryMenu menuData={navs} navigation={navigation} />
      <Separator height={1} />
      <Salute login={login} navigation={navigation} />
      {project ? (
        <PartnerCard
          isProject
          itemData={project}
          itemStyle={styles.project}
          onPress={forMembers(() => navigation.navigate('RecruitDetail', { recruitId: project.id }))}
          onVideo={() => playVideo(project, navigation)}
        />
      ) : null}
    </View>
  );
});

/**
 * Greets the user and offers one link, whose title and target depend on the login. The text lines
 * stay in place while empty, so the layout doesn't jump when the greeting arrives.
 */
function Salute({ login, navigation }: { login: boolean; navigation: Navigation }) {
  const { salute, subtitle } = useAppSelector(({ Home }) => Home.totalSalute);
  // The greeting is shown only if the login state stored in Home equals the current one. If
  // Home.login is true and the user has since logged out, both lines are blank. An unset
  // Home.login counts as logged out.
  const meant = useAppSelector(({ Home }) => !!Home.login === login);
  const greeting = meant ? salute : '';
  // Only the group link depends on WeChat. A logged-out user gets the login link either way.
  const wechatInstalled = useWechatInstalled();

  // The event is recorded before the branch, so it counts presses on both links.
  const open = () => {
    UMAnalyticsModule.onEvent('enter_home_filter');
    if (login) navigation.navigate('SelectComposeType', { type: 'groups' });
    else navigation.navigate('Signup');
  };
  return (
    <View style={styles.salute}>
      <View style={styles.greeting}>
        <Text role="heading" aria-level={2} aria-hidden={!greeting} numberOfLines={1} style={styles.title}>
          {greeting}
        </Text>
        {wechatInstalled || !login ? (
          <TextButton
            title={login ? '+实名微信群 >' : '去登录 >'}
            titleStyle={styles.link}
            buttonStyle={styles.linkArea}
            onPress={open}
          />
        ) : null}
      </View>
      <Text numberOfLines={1} style={styles.subtitle}>
        {meant ? subtitle : ''}
      </Text>
    </View>
  );
}

const { MAIN_COLOR, SUNTEXT_FONT, SMALLTITLE_FONT, TEXT_COLOR, TITLE_FONT } = themeConstants;
/**
 * Leaves 15 on each side. On a screen 360 wide, a banner is 330 wide and 330 / 3 = 110 high.
 */
const bannerWidth = screenWidth - 30;

/**
 * In linkArea, the padding of 12 makes the link 20 + 24 = 44 high to touch, while the margins of
 * -10 let it take up only 24 in the row, the same as the title's line height.
 */
const styles = StyleSheet.create({
  bar: { height: 48, paddingHorizontal: 15 },
  banners: { paddingTop: 4, paddingBottom: 12 },
  banner: { width: bannerWidth, borderRadius: 10 },
  cover: { width: bannerWidth, height: bannerWidth / 3 },
  notice: { maxWidth: screenWidth - 80 },
  salute: { minHeight: 70, paddingHorizontal: 15, justifyContent: 'center' },
  greeting: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 10 },
  title: { flexShrink: 1, fontSize: TITLE_FONT, lineHeight: 24, fontWeight: 'bold', color: TEXT_COLOR },
  linkArea: { flexShrink: 0, marginVertical: -10, paddingVertical: 12 },
  link: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: MAIN_COLOR },
  subtitle: { fontSize: SMALLTITLE_FONT, lineHeight: 18, color: palette.caption },
  project: { paddingTop: 4 },
});
