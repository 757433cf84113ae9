import type { TextInput } from 'react-native';

/** Leads into the field with all of its text selected. */
export function selectText(field: TextInput | null, text: string): void {
  field?.focus();
  field?.setSelection(0, text.length);
}
