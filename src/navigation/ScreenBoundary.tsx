import { Component, type ReactNode } from 'react';
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';
import picture from '../image/page_error.png';
import { themeConstants } from '../theme';

/** A screen that fails, or whose code can't be fetched, leaves the others alone and can be tried again. */
export class ScreenBoundary extends Component<{ children: ReactNode }, { failed: boolean }> {
  state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  componentDidCatch(error: Error) {
    console.error('A screen failed', error);
  }

  render() {
    if (!this.state.failed) return this.props.children;
    return (
      <View style={styles.page}>
        <Image source={picture} style={styles.picture} accessibilityLabel="加载失败" />
        <Pressable role="button" style={styles.button} onPress={() => this.setState({ failed: false })}>
          <Text style={styles.label}>点我重试</Text>
        </Pressable>
      </View>
    );
  }
}

const styles = StyleSheet.create({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: themeConstants.WHITE_COLOR,
  },
  picture: { width: 230, height: 230 },
  button: {
    width: 120,
    height: 40,
    marginTop: -30,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: themeConstants.MAIN_COLOR,
  },
  label: { color: themeConstants.WHITE_COLOR, fontSize: themeConstants.SUNTEXT_FONT },
});
