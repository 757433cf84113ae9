/*
 * Lets the member pick tags in a card and saves them as either own skills or wanted ones. The
 * selection lives in the store as a flag on each tag, so a press sends an action and the card
 * renders again from the new tags. Saving uses the tags selected at that time.
 */
import { StyleSheet, Text, View } from 'react-native';
import { alert } from '../../platform/dialogs';
import { useSend } from '../../shell/store';
import { chooseItemTag, fetchUserList, removeTagItem } from '../../store/actions/homeActions';
import { updateNeedsTags, updateSelfTags } from '../../store/actions/profileActions';
import type { TagsCard } from '../../store/records/home';
import { palette, themeConstants } from '../../theme';
import { SelectableTagChip } from '../../ui/forms/SelectableTagChip';
import { SubmitButton } from '../../ui/forms/SubmitButton';

const MOST = 5;

/**
 * A card in the list of partners that lets a member with few tags choose some. It disappears once they are
 * saved.
 */
export function HomeTagPickerCard({ tags }: { tags: TagsCard }) {
  const send = useSend();
  const chosen = tags.skills.filter(({ selected }) => selected);

  // A selected tag can be pressed at any count, so a member with five tags can still drop one. A
  // sixth choice shows the alert and changes nothing.
  const toggle = ({ id, selected }: TagsCard['skills'][number]) => {
    if (selected || chosen.length < MOST) send(chooseItemTag(id));
    else alert('', `最多只能添加${MOST}个标签`, [{ text: '知道了', style: 'cancel' }]);
  };
  const store = async () => {
    if (!chosen.length) return;
    const ids = chosen.map(({ id }) => id);
    // The value 'self' saves the member's own skills, and any other value saves the wanted ones.
    const result = await send(
      tags.lack_of_skills === 'self'
        ? updateSelfTags({ skill_ids: ids })
        : updateNeedsTags({ required_skill_ids: ids }),
    );
    // On an error the card and its selection stay, so the member can press again.
    if (result.error) return;
    send(removeTagItem());
    // The tags change the recommendations.
    send(fetchUserList(1));
  };
  return (
    <View style={styles.card}>
      <Text role="heading" aria-level={2} style={styles.title}>
        - 添加想认识的标签 发现更多合伙人 -
      </Text>
      <View style={styles.chips}>
        {tags.skills.map((tag) => (
          <SelectableTagChip key={tag.id} tag={tag} onPress={() => toggle(tag)} />
        ))}
      </View>
      <SubmitButton title="确定添加" style={styles.button} onPress={store} />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { paddingHorizontal: 15, paddingVertical: 20 },
  title: {
    fontSize: themeConstants.SUNTEXT_FONT,
    lineHeight: 20,
    color: palette.inkSoft,
    textAlign: 'center',
  },
  chips: { marginVertical: 10, flexDirection: 'row', flexWrap: 'wrap' },
  button: { marginTop: 10 },
});
