/*
 * Keeps the chosen text size in state and in device storage, and offers the choice in a dialog.
 * The hook starts with the normal size and applies the stored one when it arrives.
 */
import { useRef, useState } from 'react';
import { alert } from '../platform/dialogs';
import { storage } from '../platform/storage';
import { useOnce } from '../shell/useOnce';

const KEY = 'kinmora_assistant_font_size';
const SIZES = {
  normal: { title: '正常', style: { fontSize: 15, lineHeight: 25 } },
  large: { title: '较大', style: { fontSize: 18, lineHeight: 30 } },
};
type Size = keyof typeof SIZES;

/** The text size of the conversations. It is stored on the device and kept after a sign-out. */
export function useFontSize() {
  const [size, setSize] = useState<Size>('normal');
  // Set by a choice, so that a slow read of the stored size can't undo it.
  const chosen = useRef(false);
  useOnce(() => {
    storage.get(KEY).then((stored) => {
      // Missing or unknown values leave the normal size.
      if (stored === 'large' && !chosen.current) setSize('large');
    }, console.warn);
  });

  // Applies the size before storing it. If storing fails, the choice still holds until the hook
  // unmounts.
  function choose(next: Size) {
    chosen.current = true;
    setSize(next);
    storage.set(KEY, next).catch(console.warn);
  }
  const chooseFontSize = () =>
    alert('对话字体大小', '应用于助手和所有合伙圈的对话。', [
      ...(Object.keys(SIZES) as Size[]).map((name) => ({
        text: `${SIZES[name].title}${name === size ? '（当前）' : ''}`,
        onPress: () => choose(name),
      })),
      { text: '取消', style: 'cancel' },
    ]);
  return { bodyStyle: SIZES[size].style, chooseFontSize };
}
