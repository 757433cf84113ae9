import type { TextInput } from 'react-native';

/** Focuses the field and selects its whole text. */
export function selectText(field: TextInput | null, _text: string): void {
  const element = field as unknown as HTMLTextAreaElement | null;
  element?.focus({ preventScroll: true });
  element?.select();
}
