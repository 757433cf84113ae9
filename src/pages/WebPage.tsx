import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import arrow from '../image/navigation_back_black.png';
import { WebFrame } from '../platform/WebFrame';
import { NotificationHandler } from '../shell/NotificationHandler';
import { navigationRef, type ScreenProps } from '../shell/navigation';
import { redirectOf } from '../shell/siteLink';
import { useOnce } from '../shell/useOnce';
import { commonStyles } from '../ui/commonStyles';
import { ImageButton } from '../ui/ImageButton';
import { webAddress } from './webAddress';

/** Shows a web page inside the app. Links to the mobile site open the app's own screens. */
export default function WebPage({ navigation, route }: ScreenProps<'WebPage'>) {
  const { params } = route;
  const address = webAddress(params);
  const [own] = useState(() => redirectOf(address));

  useOnce(() => {
    if (own) {
      // This address has a screen in the app, which opens instead of the web page.
      navigation.goBack();
      NotificationHandler.handleNotification({
        redirect: own,
        navigator: navigationRef.current,
        currentRoute: 'Home',
      });
    }
    return () => params.callBack?.();
  });

  const follow = (opened: string) => {
    const redirect = redirectOf(opened);
    if (!redirect) return false;
    // A script in the page can follow many links at once, even while another page covers it.
    if (navigation.isFocused())
      NotificationHandler.handleNotification({ redirect, navigator: navigation, currentRoute: 'Home' });
    return true;
  };
  return (
    <View style={commonStyles.container}>
      <View style={styles.bar}>
        <ImageButton
          image={arrow}
          imageStyle={styles.arrow}
          buttonStyle={styles.back}
          label="返回"
          onPress={() => navigation.goBack()}
        />
      </View>
      <View style={styles.page}>{own ? null : <WebFrame uri={address} takesOver={follow} />}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { width: '100%', height: 44 },
  back: { width: 60, height: 44, paddingLeft: 15, justifyContent: 'center' },
  arrow: { width: 25, height: 25 },
  page: { flex: 1, width: '100%' },
});
