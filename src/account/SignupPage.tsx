import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import type { Navigation } from '../shell/navigation';
import { FloatingBackButton } from '../ui/bars/FloatingBackButton';
import { FormPage } from '../ui/forms/FormPage';

interface SignupPageProps {
  /** Draws the back arrow on pages without a bar. */
  navigation?: Navigation;
  /** Another button that leaves the page. */
  exit?: ReactNode;
  children: ReactNode;
}

/** The background of the sign-in and sign-up pages. */
export function SignupPage({ navigation, exit, children }: SignupPageProps) {
  const exits = (
    <>
      {navigation?.isFirstRouteInParent() === false ? (
        <FloatingBackButton black onPress={navigation.goBack} />
      ) : null}
      {exit}
    </>
  );
  return (
    <FormPage exits={exits} contentStyle={styles.content}>
      {children}
    </FormPage>
  );
}

const styles = StyleSheet.create({ content: { paddingHorizontal: 25 } });
