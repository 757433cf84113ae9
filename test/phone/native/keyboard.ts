import type { Device } from './device';
import type { Layout } from './layout';
import type { Tell, View } from './views';

const HEIGHT = 265;

/** The focus of text fields and the keyboard, which covers the lower part of the screen. */
export function createKeyboard(device: Device, layout: Layout, tell: Tell) {
  const { width, height } = device.window;
  let field: View | undefined;
  let open = false;
  let typed = 0;

  function show(wanted: boolean) {
    if (open === wanted) return;
    open = wanted;
    const screenY = open ? height - HEIGHT : height;
    device.emit(open ? 'keyboardDidShow' : 'keyboardDidHide', {
      duration: 0,
      easing: 'keyboard',
      endCoordinates: { screenX: 0, screenY, width, height: height - screenY },
    });
  }

  return {
    /** The lower end of the uncovered part of the screen. */
    get top() {
      return open ? height - HEIGHT : height;
    },
    /** Closes the keyboard. The field keeps the focus. Returns false if the keyboard was closed already. */
    hide() {
      const wasOpen = open;
      show(false);
      return wasOpen;
    },
    focus(view: View) {
      if (field?.tag !== view.tag) {
        if (field) tell(field, 'topBlur');
        field = view;
        layout.keepInSight(view);
        tell(view, 'topFocus');
      }
      show(true);
    },
    blur(view: View) {
      if (field?.tag !== view.tag) return;
      field = undefined;
      layout.keepInSight(undefined);
      tell(view, 'topBlur');
      show(false);
    },
    write(view: View, text: string) {
      typed += 1;
      tell(view, 'topChange', { text, eventCount: typed });
    },
  };
}
