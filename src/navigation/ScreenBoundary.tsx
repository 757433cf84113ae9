import { Component, type ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { themeConstants } from '../theme';
import { PageError } from '../ui/PageError';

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
    return <PageError style={styles.page} onRetry={() => this.setState({ failed: false })} />;
  }
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: themeConstants.WHITE_COLOR } });
