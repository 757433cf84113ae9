import type { ReactNode } from 'react';
import { ScrollView, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { commonStyles } from '../commonStyles';

interface FormPageProps {
  contentStyle?: StyleProp<ViewStyle>;
  /** False while something on the page is dragged. */
  scrollEnabled?: boolean;
  children: ReactNode;
}

/** A page with fields, whose buttons can be pressed while the keyboard is open. */
export const FormPage = ({ contentStyle, scrollEnabled, children }: FormPageProps) => (
  <ScrollView
    style={commonStyles.scrollView}
    contentContainerStyle={[styles.content, contentStyle]}
    scrollEnabled={scrollEnabled}
    keyboardShouldPersistTaps="handled"
  >
    {children}
  </ScrollView>
);

const styles = StyleSheet.create({ content: { paddingBottom: 40 } });
