import { type ReactNode, useState } from 'react';
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { commonStyles } from '../commonStyles';
import { FormBusy } from './FormBusy';

interface FormPageProps {
  contentStyle?: StyleProp<ViewStyle>;
  /** False while something on the page is being dragged. */
  scrollEnabled?: boolean;
  /** The page isn't locked while the form is being sent. */
  staysOpen?: boolean;
  children: ReactNode;
}

/**
 * A page with form fields. Its buttons also work while the keyboard is open. While the form is being sent, it
 * is locked, because changes would be lost.
 */
export function FormPage({ contentStyle, scrollEnabled, staysOpen, children }: FormPageProps) {
  const [busy, setBusy] = useState(false);
  const closed = busy && !staysOpen;
  return (
    <ScrollView
      style={commonStyles.scrollView}
      contentContainerStyle={styles.content}
      scrollEnabled={scrollEnabled}
      keyboardShouldPersistTaps="handled"
    >
      <FormBusy value={setBusy}>
        <View inert={closed} pointerEvents={closed ? 'none' : 'auto'} style={contentStyle}>
          {children}
        </View>
      </FormBusy>
    </ScrollView>
  );
}

const styles = StyleSheet.create({ content: { paddingBottom: 40 } });
