/*
 * Offers tags as chips and lets the member choose a limited number, in one of two ways that `mode`
 * tells apart. For 'verification' the chosen names are a draft in this page's state, which only
 * the button at the bottom hands to `callBack`. For the other modes each tap goes directly to the
 * list from `useTagList`, so the button only goes back. Both ways take their options from the
 * store, request them if needed, and show a spinner or an error through `Missing`.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { alert } from '../platform/dialogs';
import { NAVIGATION_BAR_HEIGHT } from '../shell/commonUtils/metrics';
import type { Navigation, ScreenProps, TagMode } from '../shell/navigation';
import { store, useAppSelector, useSend } from '../shell/store';
import { useOnce } from '../shell/useOnce';
import { fetchInvestmentTags, fetchProfileTags } from '../store/actions/profileActions';
import { listOf } from '../store/request';
import { palette, themeConstants } from '../theme';
import { FloatingBackButton } from '../ui/bars/FloatingBackButton';
import { SelectableTagChip } from '../ui/forms/SelectableTagChip';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { PageError } from '../ui/PageError';
import { Spinner } from '../ui/Spinner';
import { Touch } from '../ui/Touch';
import { formStyles } from './formStyles';
import { RemovableTagChip } from './RemovableTagChip';
import { tagTitle, useTagList } from './tagLists';

const SKILLS = 5;
const AREAS = 3;

const tellLimit = (limit: number) =>
  alert(null, `最多只能添加${limit}个标签`, [{ text: '知道了', style: 'cancel' }]);

/** Chooses the tags for one of the profile's two lists, or an investor's areas. */
export default function ChooseTag({ navigation, route }: ScreenProps<'ChooseTag'>) {
  const { mode, choosedTags = [], callBack } = route.params;
  // Starts with the names from the route. Leaving with the back button drops the changes, since
  // only `done` reports them.
  const [areas, setAreas] = useState(choosedTags);
  const forAreas = mode === 'verification';

  function done() {
    if (forAreas) callBack?.(areas);
    navigation.goBack();
  }

  return (
    <View style={formStyles.page}>
      <FloatingBackButton black onPress={navigation.goBack} />
      <View style={styles.bar}>
        <Text role="heading" aria-level={2} maxFontSizeMultiplier={1.3} style={styles.title}>
          {forAreas ? '关注领域' : tagTitle(mode)}
        </Text>
      </View>
      {forAreas ? (
        <Areas chosen={areas} onChange={setAreas} />
      ) : (
        <Skills mode={mode} navigation={navigation} />
      )}
      <SubmitButton title="完成" style={styles.done} onPress={done} />
    </View>
  );
}

/**
 * Keeps no choice of its own: it draws `chosen` and reports each change as a whole new list
 * through `onChange`. Its state covers only the request.
 */
function Areas({ chosen, onChange }: { chosen: string[]; onChange: (areas: string[]) => void }) {
  const send = useSend();
  const areas = listOf(useAppSelector((state) => state.Profile.investmentTags));
  // Starts as true so that the first drawing already shows the spinner, before the request has
  // begun.
  const [loading, setLoading] = useState(true);
  const [error, setError] = useState<unknown>();
  async function load() {
    setLoading(true);
    const result = await send(fetchInvestmentTags());
    // A retry that succeeds sets this to undefined, which takes the error picture away.
    setError(result.error);
    setLoading(false);
  }
  useOnce(() => void load());

  // Removal is checked first, so a chosen area can be tapped off even at the limit. With three
  // chosen, tapping a fourth only shows the message. Both changes build a new array: React
  // wouldn't draw the same array again, and the first one belongs to the route's params.
  function flip(name: string) {
    if (chosen.includes(name)) onChange(chosen.filter((each) => each !== name));
    else if (chosen.length < AREAS) onChange([...chosen, name]);
    else tellLimit(AREAS);
  }
  // The spinner is only for an empty list. Areas that are in the store from an earlier request
  // stay visible while they are loaded again.
  return (
    <ScrollView style={styles.list} contentContainerStyle={styles.tags}>
      <Missing loading={loading && !areas.length} error={error} onRetry={load} />
      {areas.map((name) => (
        <SelectableTagChip
          key={name}
          tag={{ name, selected: chosen.includes(name) }}
          onPress={() => flip(name)}
        />
      ))}
    </ScrollView>
  );
}

/** Shows the state of the request until the tags are loaded. */
const Missing = ({ loading, error, onRetry }: { loading: boolean; error: unknown; onRetry: () => void }) =>
  loading ? (
    <View style={styles.loading}>
      <Spinner />
    </View>
  ) : error ? (
    <PageError error={error} style={styles.missing} onRetry={onRetry} />
  ) : null;

/**
 * Shows the chosen tags above all tags. Both groups of chips change the same list through `add`
 * and `remove`, and are drawn from the store's hot tags.
 */
function Skills({ mode, navigation }: { mode: TagMode; navigation: Navigation }) {
  const send = useSend();
  const all = useAppSelector((state) => state.Profile.hotTags);
  const { tags, add, remove } = useTagList(mode);
  const ids = new Set(tags.map(({ id }) => id));
  // Filters the full list instead of using `tags` directly, so the chips keep the order of
  // `hotTags`. A chosen tag that isn't in `hotTags` is neither shown here nor counted for the
  // limit.
  const chosen = all.filter(({ id }) => ids.has(id));
  // With four chosen this is false and a fifth can be added. With five it is true and a sixth is
  // refused.
  const full = chosen.length >= SKILLS;

  const loading = useAppSelector((state) => state.Profile.hotTagsLoading);
  const error = useAppSelector((state) => state.Profile.hotTagsError);
  const load = () => void send(fetchProfileTags());
  // Tags that are in the store without an error are used as they are, so opening the page again
  // sends no request.
  useOnce(() => {
    const { hotTags, hotTagsError } = store.getState().Profile;
    // After an error the list may contain only the tag that the member has created.
    if (!hotTags.length || hotTagsError) load();
  });

  // The limit is checked before `AddTag` opens, because that page doesn't check it. It gets `add`
  // as `onItem`, so a tag that is found or created there enters the list in the same way as a
  // tapped one.
  return (
    <>
      <View style={styles.chosen}>
        <View style={styles.tags}>
          {chosen.map((tag) => (
            <RemovableTagChip key={tag.id} tag={tag} onPress={remove} />
          ))}
        </View>
        <Touch
          style={styles.own}
          onPress={() => (full ? tellLimit(SKILLS) : navigation.navigate('AddTag', { mode, onItem: add }))}
        >
          <Text style={styles.ownText}>
            <Text style={styles.caret}>| </Text>
            输入自定义标签
          </Text>
        </Touch>
      </View>
      <Text style={styles.all}>所有标签</Text>
      <ScrollView style={styles.list} contentContainerStyle={styles.tags}>
        <Missing loading={loading && !all.length} error={error} onRetry={load} />
        {all.map((tag) => {
          // Decides what a tap does before the limit is considered: a selected tag can be removed
          // from a full list, and only an addition is refused.
          const selected = ids.has(tag.id);
          return (
            <SelectableTagChip
              key={tag.id}
              tag={{ name: tag.name, selected }}
              onPress={() => (selected ? remove(tag.id) : full ? tellLimit(SKILLS) : add(tag))}
            />
          );
        })}
      </ScrollView>
    </>
  );
}

const { LINE_BORDER_COLOR, MAIN_COLOR, TEXT_COLOR, TEXT_FONT, TITLE_FONT } = themeConstants;
/**
 * `loading` needs the full width because it lies in the wrapping row of `tags`, where it would
 * otherwise be as narrow as the spinner and stay at the left. `list` takes the remaining height,
 * which keeps the button at the bottom of the page.
 */
const styles = StyleSheet.create({
  bar: { height: 38, alignItems: 'center', justifyContent: 'center' },
  title: { fontSize: TITLE_FONT, lineHeight: 24, fontWeight: 'bold', color: TEXT_COLOR },
  chosen: {
    paddingHorizontal: 15,
    paddingBottom: 4,
    borderBottomWidth: 1,
    borderBottomColor: LINE_BORDER_COLOR,
  },
  tags: { flexDirection: 'row', flexWrap: 'wrap' },
  own: { height: 44, justifyContent: 'center' },
  ownText: { fontSize: TEXT_FONT, lineHeight: 22, color: palette.inkSoft },
  caret: { color: MAIN_COLOR },
  all: { marginTop: 15, marginHorizontal: 15, fontSize: 12, lineHeight: 16, color: palette.caption },
  list: { flex: 1, paddingHorizontal: 15 },
  loading: { width: '100%', alignItems: 'center', paddingTop: 80 },
  /** The error picture expects a bar above it, which this page doesn't have. */
  missing: { paddingTop: NAVIGATION_BAR_HEIGHT },
  done: { marginVertical: 15 },
});
