/*
 * Shows one question with its answer, taken entirely from the route parameters, and a link to
 * further reading if the item has one.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import type { ScreenProps } from '../shell/navigation';
import { palette, themeConstants } from '../theme';
import { commonStyles } from '../ui/commonStyles';
import { Touch } from '../ui/Touch';

/** The answer to one frequent question. */
export default function HelpDetail({ navigation, route }: ScreenProps<'HelpDetail'>) {
  // Renamed to uri because WebPage takes its address under that name.
  const { question, answer, more_url: uri } = route.params.item;
  // A missing or empty address hides the introducing sentence along with the link.
  return (
    <ScrollView style={commonStyles.scrollView} contentContainerStyle={styles.content}>
      <Text role="heading" aria-level={2} style={styles.question}>
        {question}
      </Text>
      <Text style={styles.answer}>{answer}</Text>
      {uri ? (
        <View>
          <Text style={styles.answer}>更多详细内容请查看:</Text>
          <Touch role="link" style={styles.more} onPress={() => navigation.navigate('WebPage', { uri })}>
            <Text style={styles.link}>{uri}</Text>
          </Touch>
        </View>
      ) : null}
    </ScrollView>
  );
}

/**
 * The link has a minimum height of 44 and not a fixed one, so a long address can wrap over several
 * lines of 24.
 */
const styles = StyleSheet.create({
  content: { gap: 10, padding: 15, paddingBottom: 40 },
  question: { fontSize: 18, lineHeight: 26, fontWeight: 'bold', color: themeConstants.TEXT_COLOR },
  answer: { fontSize: 15, lineHeight: 24, color: palette.inkSoft },
  more: { minHeight: 44 },
  link: { fontSize: 15, lineHeight: 24, color: palette.confirm },
});
