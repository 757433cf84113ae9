import { Component, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { themeConstants } from '../theme';
import { PageError } from './PageError';

interface ScreenBoundaryProps {
  children: ReactNode;
  /** Shown above the error page, for screens that draw their own bar. */
  header?: ReactNode;
  /** Called after an error. The component then disappears instead of showing an error page. */
  onFail?: () => void;
}

/** Catches a screen's errors, including code that can't be loaded, so that other screens still work. */
export class ScreenBoundary extends Component<ScreenBoundaryProps, { failed: boolean }> {
  state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  componentDidCatch(error: Error) {
    console.error('A screen failed', error);
    this.props.onFail?.();
  }

  render() {
    if (!this.state.failed) return this.props.children;
    if (this.props.onFail) return null;
    return (
      <View style={styles.page}>
        {this.props.header}
        <PageError style={styles.page} onRetry={() => this.setState({ failed: false })} />
      </View>
    );
  }
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: themeConstants.WHITE_COLOR } });
