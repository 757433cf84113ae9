import { Component, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { themeConstants } from '../theme';
import { PageError } from './PageError';

interface ScreenBoundaryProps {
  children: ReactNode;
  /** Above the offer of another try, where the failed screen had its own bar. */
  header?: ReactNode;
  /** Removes what has failed; without it the screen offers another try. */
  onFail?: () => void;
}

/** A screen that fails, or whose code can't be fetched, leaves the others alone. */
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
