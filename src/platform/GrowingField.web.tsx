import { type Ref, useImperativeHandle, useLayoutEffect, useRef } from 'react';
import { StyleSheet, TextInput, type TextInputProps } from 'react-native';

/** A field of several lines that grows with its text. Without `rows`, browsers would start with two. */
export function GrowingField({ ref, style, ...props }: TextInputProps & { ref?: Ref<TextInput> }) {
  const field = useRef<TextInput>(null);
  useImperativeHandle(ref, () => field.current as TextInput);
  useLayoutEffect(() => setHeight(field.current));
  return (
    <TextInput
      multiline
      rows={1}
      {...props}
      ref={field}
      style={[styles.growing, style]}
      onChange={() => setHeight(field.current)}
    />
  );
}

const growsByItself = globalThis.CSS?.supports('field-sizing', 'content');

/** Sets the height in browsers that don't do it: that of a copy, or the page would jump while one types. */
function setHeight(view: TextInput | null): void {
  if (growsByItself || !view) return;
  const field = view as unknown as HTMLTextAreaElement;
  const copy = field.cloneNode() as HTMLTextAreaElement;
  copy.value = field.value;
  const width = `${field.offsetWidth}px`;
  Object.assign(copy.style, { position: 'absolute', visibility: 'hidden', height: 'auto', width });
  field.after(copy);
  field.style.height = `${copy.scrollHeight + copy.offsetHeight - copy.clientHeight}px`;
  copy.remove();
}

const styles = StyleSheet.create({ growing: { fieldSizing: 'content', resize: 'none' } });
