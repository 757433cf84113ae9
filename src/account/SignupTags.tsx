/*
 * Lets the member choose tags from a list that the server offers. One screen serves two steps, and
 * the route's name selects the texts, the list in the store, the actions and the shape of the
 * request. Each tap changes the choice in the store at once, and save sends that whole choice.
 * SignupThree then leads to SignupFour, which finishes the sign-up and opens the tabs.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { alert } from '../platform/dialogs';
import { NAVIGATION_BAR_HEIGHT } from '../shell/commonUtils/metrics';
import type { ScreenProps } from '../shell/navigation';
import { store, useAppSelector, useSend } from '../shell/store';
import { useOnce } from '../shell/useOnce';
import * as profileActions from '../store/actions/profileActions';
import type { SkillRecord } from '../store/records/common';
import { themeConstants } from '../theme';
import { FloatingBackButton } from '../ui/bars/FloatingBackButton';
import { SelectableTagChip } from '../ui/forms/SelectableTagChip';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { PageError } from '../ui/PageError';
import { Spinner } from '../ui/Spinner';
import { finishOnboarding } from './OnboardingRouter';
import { SignupTitle } from './SignupTitle';

/**
 * The alert in toggle writes this number out, so the two have to change together.
 */
const MOST = 5;

/** What differs between the two steps that use this screen. */
const steps = {
  SignupThree: {
    verb: '需要',
    list: 'requiredSkills',
    add: profileActions.addRequiredTag,
    remove: profileActions.deleteRequiredTag,
    // The two steps send their ids under different keys, so ids [3, 8] become {
    // required_skill_ids: [3, 8] } here and { skill_ids: [3, 8] } in the next step.
    body: (ids: number[]) => ({ required_skill_ids: ids }),
    button: '下一步',
  },
  SignupFour: {
    verb: '提供',
    list: 'currentSkills',
    add: profileActions.addCurrentTag,
    remove: profileActions.deleteCurrentTag,
    body: (ids: number[]) => ({ skill_ids: ids }),
    button: '提交',
  },
} as const;

/** The last steps of the sign-up: first the skills that a member looks for, then the member's own. */
export default function SignupTags({ navigation, route }: ScreenProps<'SignupFour'>) {
  // The props are typed for SignupFour alone, but the name can also be SignupThree. The cast lets
  // both keys be looked up.
  const step = steps[route.name as keyof typeof steps];
  const send = useSend();
  const tags = useAppSelector((state) => state.Profile.hotTags);
  const chosen = useAppSelector((state) => state.Profile[step.list]);
  // Holds the reason why there are no tags: an error, or true when the answer was empty. It is
  // undefined during a load and false once tags are there.
  const [missing, setMissing] = useState<unknown>();
  const loading = tags.length === 0 && !missing;

  async function load() {
    // Clearing the old reason takes the error away and brings the spinner back during a retry.
    setMissing(undefined);
    const { error } = await send(profileActions.fetchProfileTags());
    // The list is read from the store because tags still belongs to the render before the request.
    // An empty list without an error gives true, so the page shows an error with a retry and not a
    // spinner without end.
    setMissing(store.getState().Profile.hotTags.length === 0 && (error ?? true));
  }
  useOnce(() => {
    // SignupFour usually finds the tags that SignupThree has loaded and needs no request.
    if (tags.length === 0) load();
  });

  // Compares ids, because the offered and the chosen tags come from two separate lists in the
  // store.
  const isChosen = ({ id }: SkillRecord) => chosen.some((tag) => tag.id === id);

  // Removing is tried first, so it also works at the limit. Only chosen tags that are on offer
  // count: with five chosen, one of them not in the list, the count is 4 and another can be added.
  // The hidden one couldn't be deselected here, so it doesn't use up a place.
  function toggle(tag: SkillRecord) {
    if (isChosen(tag)) send(step.remove(tag.id));
    else if (tags.filter(isChosen).length < MOST) send(step.add(tag));
    else alert(null, '最多只能添加5个标签', [{ text: '知道了' }]);
  }

  async function save() {
    // Sends all chosen ids, including those of tags that aren't on offer. An empty choice is sent
    // as an empty list.
    const { error } = await send(profileActions.updateProfileTags(step.body(chosen.map(({ id }) => id))));
    // After an error the choice stays in the store and the button can be pressed again.
    if (error || !navigation.isFocused()) return;
    if (route.name === 'SignupThree') return navigation.navigate('SignupFour');
    finishOnboarding();
    // The profile that was loaded at the sign-in was still empty.
    send(profileActions.fetchProfileData());
    navigation.navigate('Tab');
  }

  // The chips stay visible together with an error or a spinner, but both of those appear only
  // while the list is empty.
  return (
    <View style={styles.page}>
      {navigation.isFirstRouteInParent() ? null : <FloatingBackButton black onPress={navigation.goBack} />}
      <SignupTitle
        title={
          <Text>
            你<Text style={styles.verb}>{step.verb}</Text>的技能和资源
          </Text>
        }
        text="我们会根据你选择的标签为你匹配合伙人"
      />
      <View style={styles.scroll}>
        <ScrollView contentContainerStyle={styles.tags}>
          {missing ? <PageError error={missing} style={styles.missing} onRetry={load} /> : null}
          {loading ? (
            <View style={styles.loading}>
              <Spinner />
            </View>
          ) : null}
          {tags.map((tag) => (
            <SelectableTagChip
              key={tag.id}
              tag={{ name: tag.name, selected: isChosen(tag) }}
              onPress={() => toggle(tag)}
            />
          ))}
        </ScrollView>
        <LinearGradient pointerEvents="none" style={styles.fade} colors={['#ffffff00', '#ffffff']} />
      </View>
      <SubmitButton title={step.button} disabled={loading} style={styles.save} onPress={save} />
    </View>
  );
}

/**
 * The bottom padding of tags equals the height of fade, both 20, so the last row can be scrolled
 * clear of the white gradient.
 */
const styles = StyleSheet.create({
  page: { flex: 1, paddingHorizontal: 25, backgroundColor: themeConstants.WHITE_COLOR },
  verb: { color: themeConstants.MAIN_COLOR },
  scroll: { flex: 1, marginTop: 10 },
  tags: { flexDirection: 'row', flexWrap: 'wrap', paddingBottom: 20 },
  /** The error picture expects a bar above it, which this page doesn't have. */
  missing: { paddingTop: NAVIGATION_BAR_HEIGHT },
  loading: { width: '100%', alignItems: 'center', paddingTop: 80 },
  fade: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 20 },
  save: { marginTop: 10, marginBottom: 20 },
});
