import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import type { Navigation } from '../shell/navigation';
import { FloatingBackButton } from '../ui/bars/FloatingBackButton';
import { FormPage } from '../ui/forms/FormPage';

interface SignupPageProps {
  /** For a page without a bar: draws the way back, if there is one. */
  navigation?: Navigation;
  children: ReactNode;
}

/** The ground of the pages on which somebody signs in or up. */
export function SignupPage({ navigation, children }: SignupPageProps) {
  return (
    <FormPage contentStyle={styles.content}>
      {navigation?.isFirstRouteInParent() === false ? (
        <FloatingBackButton black onPress={navigation.goBack} />
      ) : null}
      {children}
    </FormPage>
  );
}

const styles = StyleSheet.create({ content: { paddingHorizontal: 25 } });
