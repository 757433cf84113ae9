import { type ReactNode, useState } from 'react';
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { commonStyles } from '../commonStyles';
import { FormBusy } from './FormBusy';

interface FormPageProps {
  contentStyle?: StyleProp<ViewStyle>;
  /** False while something on the page is dragged. */
  scrollEnabled?: boolean;
  /** The member can do something else while the form is being sent. */
  staysOpen?: boolean;
  children: ReactNode;
}

/**
 * A page with fields, whose buttons can be pressed while the keyboard is open. While the form is being sent nothing
 * can be changed, since the change would be lost.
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
