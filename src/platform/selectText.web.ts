import type { TextInput } from 'react-native';

/** Leads into the field with all of its text selected. */
export function selectText(field: TextInput | null, _text: string): void {
  const element = field as unknown as HTMLTextAreaElement | null;
  element?.focus({ preventScroll: true });
  element?.select();
}
