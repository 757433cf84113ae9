/*
 * Fills a screen with a picture and two lines of text in place of content, and adds a back arrow
 * where the user would otherwise have no visible way back.
 */
import { useContext } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import picture from '../image/page_coming.png';
import { HeaderShownContext, type ScreenProps } from '../shell/navigation';
import { palette, themeConstants } from '../theme';
import { FloatingBackButton } from './bars/FloatingBackButton';
import { Picture } from './Picture';

/** Stands where a page will be. */
export function StandIn({ navigation }: Pick<ScreenProps, 'navigation'>) {
  // The arrow appears only if both tests fail: a header that is already shown would make it a
  // second way back, and the first route of a navigator has nothing before it there to return to.
  const hasBar = useContext(HeaderShownContext);
  return (
    <View style={styles.page}>
      {hasBar || navigation.isFirstRouteInParent() ? null : (
        <FloatingBackButton black onPress={navigation.goBack} />
      )}
      <Picture source={picture} />
      <Text role="heading" aria-level={2} style={styles.title}>
        正在布置
      </Text>
      <Text style={styles.text}>这里很快就能用了，先去别处看看吧</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', paddingTop: 120, backgroundColor: themeConstants.WHITE_COLOR },
  title: {
    marginTop: 20,
    fontSize: 16,
    lineHeight: 22,
    fontWeight: 'bold',
    color: themeConstants.TEXT_COLOR,
  },
  text: { marginTop: 6, fontSize: 13, lineHeight: 18, color: palette.inkSoft },
});
