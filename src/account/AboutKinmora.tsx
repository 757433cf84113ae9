/*
 * Shows the version and build of the app above rows that open a web page or copy a contact. The
 * screen keeps no state: rows for the terms and the like navigate to `WebPage` with an address
 * from `settings`, while the contacts and the build line go through `copy`. The two row helpers
 * only build elements during the render.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { BUILD_REVISION } from '../buildRevision';
import logo from '../image/kinmora_logo.png';
import { clipboard } from '../platform/clipboard';
import { settings } from '../settings';
import { getCurrentVersion } from '../shell/commonUtils';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { ScreenProps } from '../shell/navigation';
import { palette, themeConstants } from '../theme';
import { MenuCell } from '../ui/MenuCell';
import { Picture } from '../ui/Picture';
import { Touch } from '../ui/Touch';

/**
 * The notice appears only if the clipboard reports success; otherwise nothing is shown. The build
 * line passes its own notice, and the contacts use the default.
 */
async function copy(text: string, done = '已经成功复制到剪贴板') {
  if (await clipboard.set(text)) DropDownHolder.showSuccess('', done);
}

/** The app's version, its terms, and how to reach the company. */
export default function AboutKinmora({ navigation }: ScreenProps<'AboutKinmora'>) {
  // Called as a plain function, not used as a component. A component defined here would be a new
  // type at each render, and its rows would be mounted again.
  const page = (title: string, uri: string) => (
    <MenuCell title={title} onPress={() => navigation.navigate('WebPage', { uri })} />
  );
  // `name` is both the hint on the row and the text that is copied.
  const contact = (title: string, name: string) => (
    <MenuCell title={title} hint={name} onPress={() => copy(name)} />
  );
  const { about, terms, privacy } = settings.pages;
  return (
    <ScrollView style={styles.page}>
      <View style={styles.app}>
        <Picture source={logo} label="Kinmora" />
        <Text style={styles.version}>{`版本号V${getCurrentVersion()}`}</Text>
        <Touch dim={0.7} hitSlop={10} onPress={() => copy(BUILD_REVISION, '构建 Hash 已复制')}>
          <Text style={styles.build}>{`构建 ${BUILD_REVISION}`}</Text>
        </Touch>
      </View>
      {page('关于Kinmora', about)}
      {page('服务协议', terms)}
      {page('隐私协议', privacy)}
      {contact('新浪微博', 'Kinmora')}
      {contact('微信公众号', 'Kinmora')}
      {contact('客服邮箱', settings.customerService.email)}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.DIVISION_BACK_COLOR },
  app: {
    alignItems: 'center',
    marginBottom: 10,
    paddingVertical: 30,
    backgroundColor: themeConstants.WHITE_COLOR,
  },
  version: { marginTop: 15, fontSize: 15, lineHeight: 22, color: themeConstants.TEXT_COLOR },
  build: { marginTop: 4, fontSize: 12, lineHeight: 16, color: palette.caption },
});
