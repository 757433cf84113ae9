import type { Device } from './device';
import type { Layout } from './layout';
import type { Tell, View } from './views';

const HEIGHT = 320;

/** The on-screen keyboard. It belongs to the focused field and covers the lower part of the window. */
export function createKeyboard(device: Device, layout: Layout, tell: Tell) {
  const { width, height } = device.window;
  const top = height - HEIGHT;
  let field: View | undefined;
  let typed = 0;

  const report = (event: string, screenY: number) =>
    device.emit(event, {
      duration: 0,
      easing: 'keyboard',
      endCoordinates: { screenX: 0, screenY, width, height: height - screenY },
    });

  function blur(view: View) {
    if (field?.tag !== view.tag) return;
    field = undefined;
    layout.keepInSight(undefined);
    tell(view, 'topBlur');
    report('keyboardDidHide', height);
  }

  return {
    /** The upper edge of the keyboard, or the window's lower edge while the keyboard is closed. */
    get top() {
      return field ? top : height;
    },
    blur,
    focus(view: View) {
      if (field?.tag === view.tag) return;
      const before = field;
      field = view;
      if (before) tell(before, 'topBlur');
      layout.keepInSight(view);
      tell(view, 'topFocus');
      if (!before) report('keyboardDidShow', top);
    },
    write(view: View, text: string) {
      typed += 1;
      tell(view, 'topChange', { text, eventCount: typed });
    },
    submit: (view: View, text: string) => tell(view, 'topSubmitEditing', { text }),
  };
}
