/*
 * Draws the open dialogs from the `dialogs` store, each by its kind: alerts, action sheets, and
 * overlays that bring their own content. The components keep no state. Buttons and layers call the
 * `close` or `pick` that came with the dialog, and the list is drawn again when the store reports
 * a change.
 */
import { memo, useSyncExternalStore } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { type AlertButton, type Dialog, dialogs } from '../../platform/dialogs';
import { palette, themeConstants } from '../../theme';
import { ScreenBoundary } from '../ScreenBoundary';
import { Layer } from './Layer';

/** The alerts and action sheets that `platform/dialogs` has opened. */
export const Dialogs = memo(function Dialogs() {
  // React compares snapshots by identity, so `dialogs.get` has to return the same list until
  // something changes. Otherwise this would render without end. The third argument is the snapshot
  // for rendering on a server.
  const open = useSyncExternalStore(dialogs.watch, dialogs.get, dialogs.get);
  return open.map((dialog) => {
    if (dialog.kind === 'alert') return <Alert key={dialog.id} {...dialog} />;
    if (dialog.kind === 'sheet') return <ActionSheet key={dialog.id} {...dialog} />;
    const { as, label, draw } = dialog.overlay;
    // A hidden overlay gets no layer. It is drawn far to the left of the screen, and `inert` keeps
    // it from taking focus or input. If drawing it fails, the boundary's `onFail` closes it, as
    // nobody could see or dismiss it.
    if (as === 'hidden') {
      return (
        <View key={dialog.id} style={styles.hidden} inert>
          <ScreenBoundary onFail={dialog.close}>{draw(dialog.close)}</ScreenBoundary>
        </View>
      );
    }
    // For the other overlays, `as` is the kind of layer. The content gets the same `close` as the
    // layer, so it can end itself.
    return (
      <Layer
        key={dialog.id}
        visible
        kind={as}
        label={label}
        onRequestClose={dialog.close}
        onPageClosed={dialog.close}
      >
        {draw(dialog.close)}
      </Layer>
    );
  });
});

type AlertProps = Extract<Dialog, { kind: 'alert' }>;

/**
 * Shows a message with its buttons. A button closes the alert and then runs its own callback,
 * while dismissing runs `onDismiss` and no button's callback. If the page below closes, neither is
 * called.
 */
function Alert({ title, message, buttons, options, close }: AlertProps) {
  const dismiss = () => {
    close();
    options.onDismiss?.();
  };
  // Closing comes first, so it happens even if the button's callback throws.
  const press = (button: AlertButton) => {
    close();
    button.onPress?.();
  };
  // The first cancelling button also answers the Escape key, but only if the alert isn't
  // cancelable. A cancelable one is dismissed instead, and without such a button no handler is
  // passed for Escape.
  const cancel = buttons.find(cancels);
  // Places long or numerous buttons one below the other.
  const stacked = buttons.length > 2 || buttons.some((button) => (button.text?.length ?? 0) > 8);
  return (
    <Layer
      visible
      kind="alert"
      label={title || message}
      onPageClosed={close}
      onRequestClose={options.cancelable ? dismiss : undefined}
      onEscape={cancel && !options.cancelable ? () => press(cancel) : undefined}
    >
      <View style={styles.alert}>
        <ScrollView style={styles.words} contentContainerStyle={styles.wordsInside}>
          {title ? <Text style={styles.title}>{title}</Text> : null}
          {message ? <Text style={title ? styles.message : styles.messageAlone}>{message}</Text> : null}
        </ScrollView>
        <View style={stacked ? undefined : styles.row}>
          {buttons.map((button, index) => (
            <Pressable
              // biome-ignore lint/suspicious/noArrayIndexKey: the buttons of an open alert never change
              key={index}
              role="button"
              onPress={() => press(button)}
              style={({ pressed }) => [
                styles.button,
                !stacked && styles.beside,
                !stacked && index > 0 && styles.divided,
                pressed && styles.pressed,
              ]}
            >
              <Text
                style={[
                  styles.buttonText,
                  toneOf(button, stacked || index > 0, index === buttons.length - 1),
                ]}
                numberOfLines={1}
              >
                {button.text ?? '确定'}
              </Text>
            </Pressable>
          ))}
        </View>
      </View>
    </Layer>
  );
}

/**
 * The text counts as well as the style, so a button that just says "取消" is treated as cancelling
 * without being marked.
 */
const cancels = ({ style, text }: AlertButton) => style === 'cancel' || text === '取消';

/** Returns a button's style. If one button is highlighted, the others are less prominent. */
function toneOf(button: AlertButton, loud: boolean, last: boolean) {
  // The order of the checks decides: a destructive button keeps its colour even if its text is
  // "取消" or it is the last one.
  if (button.style === 'destructive') return styles.destructive;
  if (cancels(button)) return styles.cancel;
  if (last) return styles.confirm;
  // Of three plain buttons, which are stacked, the last is bold and the first two have the same
  // colour in normal weight. Of two side by side, the first is in the soft colour of a cancelling
  // button.
  return loud ? styles.other : styles.cancel;
}

type SheetProps = Extract<Dialog, { kind: 'sheet' }>;

/**
 * Shows the options as a list, with the cancelling one set apart below it. `pick` gets the index
 * in the original `options`, so taking that entry out of the list doesn't shift the others: with
 * `cancel` 0, the first row shown still reports 1.
 */
function ActionSheet({ sheet, pick, close }: SheetProps) {
  const { title, options, cancelButtonIndex: cancel, destructiveButtonIndex } = sheet;
  const entry = (text: string, index: number) => (
    <Pressable
      key={index}
      role="button"
      onPress={() => pick(index)}
      style={({ pressed }) => [styles.entry, index !== cancel && styles.lined, pressed && styles.pressed]}
    >
      <Text
        numberOfLines={1}
        style={[
          styles.entryText,
          index === destructiveButtonIndex && styles.danger,
          index === cancel && styles.cancel,
        ]}
      >
        {text}
      </Text>
    </Pressable>
  );
  // Closing the sheet without a choice counts as picking the cancelling entry if there is one.
  // `cancel` is compared with `undefined` because 0 is a valid index. If the page closes, nothing
  // is picked.
  return (
    <Layer
      visible
      kind="sheet"
      label={title ?? '请选择'}
      onPageClosed={close}
      onRequestClose={() => (cancel === undefined ? close() : pick(cancel))}
    >
      <View style={styles.sheet}>
        {title ? <Text style={styles.sheetTitle}>{title}</Text> : null}
        <ScrollView style={styles.entries}>
          {options.map((text, index) => (index === cancel ? null : entry(text, index)))}
        </ScrollView>
        {cancel === undefined ? null : (
          <View style={styles.apart}>{entry(options[cancel] ?? '取消', cancel)}</View>
        )}
      </View>
    </Layer>
  );
}

const { TEXT_COLOR, WHITE_COLOR, DIVISION_BACK_COLOR, SELECTABLE_BACK_COLOR } = themeConstants;
/**
 * Sets only the colour. Each style that spreads it adds the border widths it needs.
 */
const hairline = { borderColor: '#eef0f4' };

/**
 * `flexGrow: 0` keeps the scrolling parts no taller than their content. `flexShrink` lets a tall
 * alert or sheet give way to the space it has, so that its text or options scroll while the
 * buttons below stay in view.
 */
const styles = StyleSheet.create({
  hidden: { position: 'absolute', left: -10_000 },
  alert: { width: 280, flexShrink: 1, borderRadius: 10, backgroundColor: WHITE_COLOR, overflow: 'hidden' },
  words: { flexGrow: 0 },
  wordsInside: { paddingHorizontal: 20, paddingVertical: 28, gap: 8 },
  title: { fontSize: 16, lineHeight: 24, fontWeight: 'bold', color: TEXT_COLOR, textAlign: 'center' },
  message: { fontSize: 14, lineHeight: 21, color: palette.inkSoft, textAlign: 'center' },
  messageAlone: { fontSize: 16, lineHeight: 24, color: TEXT_COLOR, textAlign: 'center' },
  row: { flexDirection: 'row' },
  button: {
    ...hairline,
    minHeight: 49,
    paddingHorizontal: 10,
    borderTopWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
  beside: { flex: 1 },
  divided: { borderLeftWidth: 1 },
  pressed: { backgroundColor: DIVISION_BACK_COLOR },
  buttonText: { fontSize: 16, lineHeight: 22 },
  confirm: { color: palette.confirm, fontWeight: 'bold' },
  destructive: { color: palette.destructive, fontWeight: 'bold' },
  cancel: { color: palette.inkSoft },
  other: { color: palette.confirm },
  sheet: {
    flexShrink: 1,
    borderTopLeftRadius: 10,
    borderTopRightRadius: 10,
    backgroundColor: WHITE_COLOR,
    overflow: 'hidden',
  },
  sheetTitle: {
    paddingHorizontal: 20,
    paddingVertical: 14,
    fontSize: 13,
    lineHeight: 18,
    color: palette.inkSoft,
    textAlign: 'center',
  },
  entries: { flexGrow: 0, flexShrink: 1 },
  entry: { minHeight: 55, paddingHorizontal: 20, alignItems: 'center', justifyContent: 'center' },
  lined: { ...hairline, borderTopWidth: 1 },
  entryText: { fontSize: 17, lineHeight: 24, color: TEXT_COLOR },
  danger: { color: palette.destructive },
  apart: { borderTopWidth: 8, borderColor: SELECTABLE_BACK_COLOR, paddingBottom: 10 },
});
