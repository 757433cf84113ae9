import { storage } from '../platform/storage';
import type { Navigation, RouteName } from '../shell/navigation';
import type { NextStep, OnboardingFlags, OnboardingStatus } from '../store/records/signIn';

/** The steps in the order in which they are done, and their pages. */
const steps: [step: keyof OnboardingFlags, page: RouteName][] = [
  ['phone', 'SignupOne'],
  ['wechat_linkedin', 'BindWechat'],
  ['profile', 'SignupTwo'],
  ['skills', 'SignupThree'],
  ['required_skills', 'SignupFour'],
];

/** From now on a start opens the tabs without asking the server. */
export const finishOnboarding = () => storage.set('user_profile_finished', 'finished').catch(console.warn);

/** Leads to the first step of the sign-up that is still open, or into the tabs. */
export const OnboardingRouter = {
  /** After a sign-in or at a start, by the server's answer. */
  navigateAfterSignIn(status: OnboardingStatus, wechatInstalled: boolean, navigation: Navigation) {
    if (status.needs_onboarding) {
      const flags = status.onboarding_status ?? {};
      return OnboardingRouter.navigateWithOnboardingStatus(flags, wechatInstalled, navigation);
    }
    finishOnboarding();
    navigation.navigate('Tab');
  },

  /** No page from before can be reached by going back. */
  navigateWithOnboardingStatus(flags: OnboardingFlags, wechatInstalled: boolean, navigation: Navigation) {
    const open = steps.find(([step]) => !flags[step] && (wechatInstalled || step !== 'wechat_linkedin'));
    if (open) navigation.reset(open[1]);
    else navigation.navigate('Tab');
  },

  /** After the WeChat step, whose answer names the next one. */
  navigateWithStatus(next: NextStep['onboarding_status'], navigation: Navigation) {
    const open = steps.slice(2).find(([step]) => step === next);
    if (open) navigation.replace(open[1]);
    else navigation.navigate('Tab');
  },
};
