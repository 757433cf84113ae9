import { StyleSheet, Text, View } from 'react-native';
import { tabScreenHeight } from '../shell/commonUtils/metrics';
import { NotificationHandler } from '../shell/NotificationHandler';
import type { Navigation } from '../shell/navigation';
import type { VisitorListBody } from '../store/records/profile';
import { palette, themeConstants } from '../theme';
import { SubmitButton } from '../ui/forms/SubmitButton';

export type ListAction = NonNullable<VisitorListBody['action']>;

/** Shown where the service ends a list early: says why, with a button to see more. */
const ListActionFooter = ({ action, onPress }: { action: ListAction; onPress: () => void }) => (
  <View style={styles.footer}>
    <Text style={styles.text}>{action.above_text}</Text>
    <SubmitButton title={action.button_text} onPress={onPress} />
  </View>
);

/** Returns the footer for a list whose latest answer has an action. */
export const footerOf = (action: ListAction | undefined, navigation: Navigation) =>
  action ? (
    <ListActionFooter
      action={action}
      onPress={() =>
        NotificationHandler.handleNotification({
          redirect: action.redirect,
          navigator: navigation,
          currentRoute: 'Profile',
        })
      }
    />
  ) : undefined;

/** Keeps an empty list low enough that the footer below its picture is visible on every phone. */
export const emptyHeightWith = (action: ListAction | undefined) => (action ? 380 : tabScreenHeight);

const styles = StyleSheet.create({
  footer: { paddingVertical: 30, paddingHorizontal: 15, gap: 15 },
  text: {
    fontSize: themeConstants.SUNTEXT_FONT,
    lineHeight: 20,
    color: palette.inkSoft,
    textAlign: 'center',
  },
});
