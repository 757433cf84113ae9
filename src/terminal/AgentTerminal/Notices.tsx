/*
 * Shows the terminal's condition in up to two bars, and passing messages in a toast. What is drawn
 * comes from the terminal's view and screen state, and nothing is stored here. A press on the
 * first bar's button hands its action to act, which either navigates or calls the facade.
 */
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { themeConstants } from '../../theme';
import { Touch } from '../../ui/Touch';
import { look } from './look';
import { type Terminal, useScreen, useView } from './terminal';
import type { TerminalStatus } from './view/status';

/** Bars with the state of the connection and with the last failure. */
export function Notices({ terminal }: { terminal: Terminal }) {
  const { kind, message, action } = useView(terminal, (view) => view.status);
  // Yields one line at most, by priority: an error hides the watchdog notice, which in turn hides
  // the projection error. A hidden line appears once those before it are cleared.
  const line = useScreen(terminal, ({ uiError, runWatchdogNotice, groupAgentState }) => {
    if (uiError) return uiError;
    if (runWatchdogNotice) return '仍在处理中，你可以稍后回来查看结果。';
    return groupAgentState.projectionError ? '推荐状态正在校正，相关动作暂不可用。' : null;
  });
  // The two bars don't depend on each other, so a connection error and a notice can be stacked.
  return (
    <>
      {kind === 'ready' ? null : (
        <View role="alert" style={[styles.bar, kind === 'error' && styles.failed]}>
          {kind === 'loading' ? <ActivityIndicator size="small" color={themeConstants.MAIN_COLOR} /> : null}
          <Text style={styles.text}>{message}</Text>
          {action ? (
            <Touch hitSlop={12} onPress={() => act(terminal, action)}>
              <Text style={styles.action}>{action === 'login' ? '去登录' : '重试'}</Text>
            </Touch>
          ) : null}
        </View>
      )}
      {line ? (
        <View role="alert" style={[styles.bar, styles.notice]}>
          <Text style={[styles.text, styles.amber]}>{line}</Text>
        </View>
      ) : null}
    </>
  );
}

/**
 * Starts the action without waiting for its result. An action other than login and bootstrap ends
 * in a refresh, which would include one added to the type later.
 */
function act({ facade, navigation }: Terminal, action: NonNullable<TerminalStatus['action']>): void {
  if (action === 'login') navigation.navigate('Login');
  else if (action === 'bootstrap') void facade.bootstrap();
  else void facade.refresh('user_retry');
}

/** Shows one short text at a time. Pages that cover the screen draw it too. */
export function Toast({ terminal }: { terminal: Terminal }) {
  const text = useScreen(terminal, (state) => state.toast);
  if (!text) return null;
  // The wrapper ignores touches, so the controls beneath the toast can still be pressed.
  return (
    <View pointerEvents="none" style={styles.place}>
      <View role="alert" style={styles.toast}>
        <Text style={styles.toastText}>{text}</Text>
      </View>
    </View>
  );
}

/**
 * `failed` and `notice` follow `bar` in the style lists, so that their background replaces the
 * lilac one.
 */
const styles = StyleSheet.create({
  bar: {
    minHeight: 36,
    paddingVertical: 8,
    paddingHorizontal: 15,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    backgroundColor: look.LILAC,
  },
  failed: { backgroundColor: '#FFF1F0' },
  text: { flex: 1, fontSize: 13, lineHeight: 19, color: look.INK },
  action: { fontSize: 14, lineHeight: 20, fontWeight: '600', color: look.ACCENT },
  notice: { backgroundColor: '#FFF7E8' },
  amber: { color: '#91651B' },
  place: { position: 'absolute', left: 30, right: 30, bottom: 96, alignItems: 'center' },
  toast: {
    paddingVertical: 10,
    paddingHorizontal: 16,
    borderRadius: 10,
    backgroundColor: 'rgba(36, 27, 50, 0.92)',
  },
  toastText: { fontSize: 14, lineHeight: 20, textAlign: 'center', color: '#ffffff' },
});
