import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import type { Navigation } from '../shell/navigation';
import { commonStyles } from '../ui/commonStyles';
import { FloatingBackButton } from '../ui/FloatingBackButton';

interface SignupPageProps {
  /** For a page without a bar: draws the way back, if there is one. */
  navigation?: Navigation;
  children: ReactNode;
}

/** The ground of the pages on which somebody signs in or up. */
export function SignupPage({ navigation, children }: SignupPageProps) {
  return (
    <ScrollView
      style={commonStyles.scrollView}
      contentContainerStyle={styles.content}
      keyboardShouldPersistTaps="handled"
      automaticallyAdjustKeyboardInsets
    >
      {navigation?.isFirstRouteInParent() === false ? (
        <FloatingBackButton black onPress={navigation.goBack} />
      ) : null}
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ content: { paddingHorizontal: 25, paddingBottom: 40 } });
