import { useEffect, useRef } from 'react';
import { alert } from '../../platform/dialogs';
import { type Header, type Navigation, useHeader } from '../../shell/navigation';

interface UnsavedOptions {
  question?: string;
  /** The button that goes on editing. */
  stay?: string;
  /** What else the page declares for its header. */
  header?: Omit<Header, 'onBack'>;
}

/**
 * Asks before the page is left with something that was typed, by the bar's arrow, the back key or the returned
 * function, which is for a page that draws its own way back.
 */
export function useUnsaved(
  changed: boolean,
  navigation: Pick<Navigation, 'goBack'>,
  { question = '你编辑的内容还未保存，是否放弃编辑？', stay = '继续编辑', header }: UnsavedOptions = {},
): () => void {
  const closeQuestion = useRef<() => void>(undefined);
  // A save that was under way may have closed the page meanwhile.
  useEffect(() => () => closeQuestion.current?.(), []);
  const ask = () => {
    const leave = { text: '放弃', style: 'cancel', onPress: navigation.goBack } as const;
    closeQuestion.current = alert(null, question, [leave, { text: stay }]);
  };
  useHeader({ ...header, onBack: changed ? ask : undefined });
  return changed ? ask : navigation.goBack;
}
