import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import down from '../image/cell_acc_down.png';
import up from '../image/cell_acc_up.png';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import { useOnce } from '../shell/useOnce';
import { fetchHelpList } from '../store/actions/profileActions';
import type { HelpCategory, HelpQuestion } from '../store/records/profile';
import { bodyOf, listOf } from '../store/request';
import { themeConstants } from '../theme';
import { LoadingErrorView } from '../ui/LoadingErrorView';
import { MenuCell } from '../ui/MenuCell';
import { Picture } from '../ui/Picture';
import { Touch } from '../ui/Touch';

/** Frequent questions, by subject. */
export default function Help({ navigation }: ScreenProps<'Help'>) {
  const send = useSend();
  const [loading, setLoading] = useState(true);
  const [error, setError] = useState<unknown>();
  const [categories, setCategories] = useState<HelpCategory[]>();

  async function load() {
    const answer = await send(fetchHelpList());
    setLoading(false);
    setError(answer.error);
    if (!answer.error) setCategories(bodyOf(answer)?.data ?? []);
  }
  useOnce(load);

  return (
    <LoadingErrorView loading={loading} error={error} loaded={!!categories} onRetry={load}>
      <ScrollView style={styles.page}>
        {listOf(categories).map((category) => (
          <Category
            key={category.category}
            {...category}
            onOpen={(item) => navigation.navigate('HelpDetail', { item })}
          />
        ))}
      </ScrollView>
    </LoadingErrorView>
  );
}

function Category({ category, list, onOpen }: HelpCategory & { onOpen: (item: HelpQuestion) => void }) {
  const [open, setOpen] = useState(false);
  return (
    <>
      <Touch style={styles.category} expanded={open} onPress={() => setOpen(!open)}>
        <Text style={styles.title}>{category}</Text>
        <Picture source={open ? up : down} />
      </Touch>
      {open ? (
        <View style={styles.questions}>
          {listOf(list).map((item) => (
            <MenuCell key={item.question} title={item.question} onPress={() => onOpen(item)} />
          ))}
        </View>
      ) : null}
    </>
  );
}

const { DIVISION_BACK_COLOR, TEXT_COLOR, WHITE_COLOR } = themeConstants;

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: DIVISION_BACK_COLOR },
  category: {
    height: 56,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 15,
    borderBottomWidth: 1,
    borderBottomColor: DIVISION_BACK_COLOR,
    backgroundColor: WHITE_COLOR,
  },
  title: { fontSize: 16, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  questions: { marginBottom: 8 },
});
