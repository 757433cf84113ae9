import { storage } from '../platform/storage';
import type { Navigation, RouteName } from '../shell/navigation';
import type { NextStep, OnboardingFlags, OnboardingStatus } from '../store/records/signIn';

/** The steps of the sign-up in their order, each with its page. */
const steps: [step: keyof OnboardingFlags, page: RouteName][] = [
  ['phone', 'SignupOne'],
  ['wechat_linkedin', 'BindWechat'],
  ['profile', 'SignupTwo'],
  ['skills', 'SignupThree'],
  ['required_skills', 'SignupFour'],
];

/** Remembers that the sign-up is finished, so that the next start opens the tabs without asking the server. */
export const finishOnboarding = () => storage.set('user_profile_finished', 'finished').catch(console.warn);

/** Opens the page of the first unfinished step of the sign-up, or the tabs. */
export const OnboardingRouter = {
  /** Used after a sign-in and at the start of the app. */
  navigateAfterSignIn(status: OnboardingStatus, wechatInstalled: boolean, navigation: Navigation) {
    if (status.needs_onboarding) {
      const flags = status.onboarding_status ?? {};
      return OnboardingRouter.navigateWithOnboardingStatus(flags, wechatInstalled, navigation);
    }
    finishOnboarding();
    navigation.resume();
  },

  /** Removes all earlier pages, so that Back can't return to them. */
  navigateWithOnboardingStatus(flags: OnboardingFlags, wechatInstalled: boolean, navigation: Navigation) {
    const open = steps.find(([step]) => !flags[step] && (wechatInstalled || step !== 'wechat_linkedin'));
    if (open) navigation.reset(open[1]);
    else navigation.navigate('Tab');
  },

  /** Used after the WeChat step, whose answer names the next step. */
  navigateWithStatus(next: NextStep['onboarding_status'], navigation: Navigation) {
    const open = steps.slice(2).find(([step]) => step === next);
    if (open) navigation.replace(open[1]);
    else navigation.navigate('Tab');
  },
};
