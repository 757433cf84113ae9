import { type RefObject, useState } from 'react';
import { Keyboard, type TextInput } from 'react-native';

export type Panel = 'more' | 'emoji' | 'routine';

/** What is open below the text field: a panel, the keyboard or nothing. */
export function usePanels(input: RefObject<TextInput | null>) {
  const [panel, setPanel] = useState<Panel>();
  return {
    panel,
    close: () => setPanel(undefined),
    open(next: Panel) {
      Keyboard.dismiss();
      setPanel(next);
    },
    /** Opens the panel, or returns to the keyboard if it is already open. */
    toggle(wanted: Panel) {
      if (panel === wanted) {
        setPanel(undefined);
        return input.current?.focus();
      }
      input.current?.blur();
      setPanel(wanted);
    },
  };
}
