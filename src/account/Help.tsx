/*
 * Loads the frequent questions and lists them under subjects that open in place. Pressing a
 * question hands the whole item to HelpDetail as a route parameter, so that page needs no request
 * of its own.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import down from '../image/cell_acc_down.png';
import up from '../image/cell_acc_up.png';
import type { ScreenProps } from '../shell/navigation';
import { fetchHelpList } from '../store/actions/profileActions';
import type { HelpCategory, HelpQuestion } from '../store/records/profile';
import { listOf } from '../store/request';
import { themeConstants } from '../theme';
import { LoadingErrorView } from '../ui/LoadingErrorView';
import { MenuCell } from '../ui/MenuCell';
import { Picture } from '../ui/Picture';
import { Touch } from '../ui/Touch';
import { useAnswer } from '../ui/useAnswer';

/** Frequent questions, grouped by subject. */
export default function Help({ navigation }: ScreenProps<'Help'>) {
  // The answer holds the data, and view feeds LoadingErrorView. The list below is built whatever
  // that view shows, so it has to cope with an answer that isn't there yet, hence the optional
  // chaining and listOf.
  const { answer, view } = useAnswer(fetchHelpList);

  return (
    <LoadingErrorView {...view}>
      <ScrollView style={styles.page}>
        {listOf(answer?.data).map((category) => (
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

/**
 * Each subject keeps its own open state, so several can be open at once and opening one doesn't
 * close another.
 */
function Category({ category, list, onOpen }: HelpCategory & { onOpen: (item: HelpQuestion) => void }) {
  const [open, setOpen] = useState(false);
  // The questions are mounted only while the subject is open. The question's text serves as key
  // and title, so it should be unique within its subject.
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

/**
 * The subject's border has the page's background colour, so that white rows next to each other
 * appear separated by a thin gap.
 */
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
