import { type ReactNode, useState } from 'react';
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { commonStyles } from '../commonStyles';
import { FormBusy } from './FormBusy';

interface FormPageProps {
  contentStyle?: StyleProp<ViewStyle>;
  /** False while something on the page is being dragged. */
  scrollEnabled?: boolean;
  /** The buttons that leave the page. They also work while the form is being sent. */
  exits?: ReactNode;
  children: ReactNode;
}

/**
 * A page with form fields. Its buttons also work while the keyboard is open. While the form is being sent, it
 * is locked, because changes would be lost.
 */
export function FormPage({ contentStyle, scrollEnabled, exits, children }: FormPageProps) {
  const [busy, setBusy] = useState(false);
  return (
    <ScrollView
      style={commonStyles.scrollView}
      contentContainerStyle={styles.content}
      scrollEnabled={scrollEnabled}
      keyboardShouldPersistTaps="handled"
    >
      {exits}
      <FormBusy value={setBusy}>
        <View inert={busy} pointerEvents={busy ? 'none' : 'auto'} style={contentStyle}>
          {children}
        </View>
      </FormBusy>
    </ScrollView>
  );
}

const styles = StyleSheet.create({ content: { paddingBottom: 40 } });
