/*
 * Shows two lists of tags, offered and needed, and sends both to the server at once. The lists
 * aren't held in this component: each section gets its tags and its remove function from
 * useTagList, and adding happens on the ChooseTag screen. Saving reads the two lists from the
 * store, sends their ids, and goes back if the request succeeds.
 */
import { StyleSheet, Text, View } from 'react-native';
import close from '../image/navigation_close.png';
import plus from '../image/small_plus.png';
import type { ScreenProps, TagMode } from '../shell/navigation';
import { store, useSend } from '../shell/store';
import { fetchUserList } from '../store/actions/homeActions';
import { updateProfileTags } from '../store/actions/profileActions';
import { themeConstants } from '../theme';
import { NavigationBar } from '../ui/bars/NavigationBar';
import { FormPage } from '../ui/forms/FormPage';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { ImageButton } from '../ui/ImageButton';
import { formStyles } from './formStyles';
import { RemovableTagChip } from './RemovableTagChip';
import { useTagList } from './tagLists';

/** Edits the tags for what the member offers and needs. */
export default function EditTag({ navigation }: ScreenProps<'EditTag'>) {
  const send = useSend();
  // Returns a handler instead of navigating at once, so that each section can be given its own
  // mode during rendering.
  const add = (mode: TagMode) => () => navigation.navigate('ChooseTag', { mode });

  async function save() {
    // Read when the button is pressed, so the lists are current at that moment and this component
    // needs no subscription to them.
    const { currentSkills, requiredSkills } = store.getState().Profile;
    // Sends complete lists of ids, not the differences. A list whose tags were all removed goes
    // out as an empty array.
    const { error } = await send(
      updateProfileTags({
        required_skill_ids: requiredSkills.map(({ id }) => id),
        skill_ids: currentSkills.map(({ id }) => id),
      }),
    );
    // Stays on the screen after a failure, so saving can be tried again.
    if (error) return;
    // The first tab recommends partners by these tags.
    send(fetchUserList(1));
    navigation.goBack();
  }

  return (
    <View style={formStyles.page}>
      <NavigationBar leftIcon={close} onLeft={navigation.goBack} />
      <FormPage contentStyle={formStyles.content}>
        <Text role="heading" aria-level={2} style={formStyles.heading}>
          创业标签
        </Text>
        <Tags title="我擅长的技能和资源" mode="current" onAdd={add('current')} />
        <Tags title="我需要的技能和资源" mode="required" onAdd={add('required')} />
        <SubmitButton title="确认发布" style={styles.submit} onPress={save} />
      </FormPage>
    </View>
  );
}

/**
 * One section with its chips and a plus button behind them. The title is also part of the button's
 * label, which tells the two plus buttons apart for a screen reader.
 */
function Tags({ title, mode, onAdd }: { title: string; mode: TagMode; onAdd: () => void }) {
  const { tags, remove } = useTagList(mode);
  return (
    <>
      <Text role="heading" aria-level={2} style={formStyles.subheading}>
        {title}
      </Text>
      <View style={styles.tags}>
        {tags.map((tag) => (
          <RemovableTagChip key={tag.id} tag={tag} onPress={remove} />
        ))}
        <ImageButton image={plus} label={`添加${title}`} buttonStyle={styles.add} onPress={onAdd} />
      </View>
    </>
  );
}

/**
 * The chips wrap onto new lines, and the plus button flows along as the last item.
 */
const styles = StyleSheet.create({
  tags: { flexDirection: 'row', flexWrap: 'wrap' },
  add: {
    width: 44,
    height: 28,
    marginTop: 14,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: themeConstants.MAIN_COLOR,
    borderRadius: 2,
  },
  submit: { marginTop: 45 },
});
