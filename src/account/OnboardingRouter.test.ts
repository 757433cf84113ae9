/*
 * Checks which page OnboardingRouter opens, and by which kind of move, using a navigation that
 * only writes down its calls. Each test compares the whole list, so a second move would fail it as
 * well.
 */
import type { Navigation } from '../shell/navigation';
import type { OnboardingFlags } from '../store/records/signIn';
import { OnboardingRouter } from './OnboardingRouter';

/**
 * The first word tells the moves apart: "only" for reset, "here" for replace, and no word for
 * navigate.
 */
const taken: string[] = [];
const navigation = {
  reset: (page: string) => taken.push(`only ${page}`),
  replace: (page: string) => taken.push(`here ${page}`),
  navigate: (page: string) => taken.push(page),
} as Partial<Navigation> as Navigation;

beforeEach(() => {
  // The list is emptied in place because the fake navigation holds on to this same array.
  taken.length = 0;
});

/**
 * A sign-up with every step done. Cases spread it and reopen single steps.
 */
const done = { phone: true, wechat_linkedin: true, profile: true, skills: true, required_skills: true };

// A flag that is absent or undefined counts as unfinished, just like false.
test.each<[string, OnboardingFlags, boolean, string]>([
  ['the phone goes before everything else', {}, true, 'only SignupOne'],
  ['then WeChat', { phone: true, skills: true }, true, 'only BindWechat'],
  ['which a phone without it passes over', { phone: true }, false, 'only SignupTwo'],
  ['the wanted tags', { ...done, skills: false, required_skills: false }, true, 'only SignupThree'],
  ['the own tags', { ...done, required_skills: undefined }, true, 'only SignupFour'],
  ['nothing that can be done here', { ...done, wechat_linkedin: false }, false, 'Tab'],
])('after a sign-in: %s', (_, flags, wechatInstalled, page) => {
  OnboardingRouter.navigateWithOnboardingStatus(flags, wechatInstalled, navigation);
  expect(taken).toEqual([page]);
});

// The first two steps lead to the tabs here, since they can't follow the WeChat step.
test.each([
  ['profile', 'here SignupTwo'],
  ['skills', 'here SignupThree'],
  ['required_skills', 'here SignupFour'],
  ['phone', 'Tab'],
  ['wechat_linkedin', 'Tab'],
  [undefined, 'Tab'],
])('the page after the WeChat step if the server names %s', (next, page) => {
  OnboardingRouter.navigateWithStatus(next, navigation);
  expect(taken).toEqual([page]);
});
