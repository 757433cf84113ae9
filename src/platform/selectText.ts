import type { TextInput } from 'react-native';

/** Focuses the field and selects its whole text. */
export function selectText(field: TextInput | null, text: string): void {
  field?.focus();
  field?.setSelection(0, text.length);
}
