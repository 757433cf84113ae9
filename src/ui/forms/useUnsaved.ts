import { useEffect, useRef } from 'react';
import { alert } from '../../platform/dialogs';
import { type Header, type Navigation, useHeader } from '../../shell/navigation';

interface UnsavedOptions {
  question?: string;
  /** The title of the button that returns to the form. */
  stay?: string;
  /** Other settings for the page's header. */
  header?: Omit<Header, 'onBack'>;
}

/**
 * Asks for confirmation before a page with unsaved changes is closed with the back arrow or the back key.
 * Returns the function that pages with a back button of their own must call.
 */
export function useUnsaved(
  changed: boolean,
  navigation: Pick<Navigation, 'goBack'>,
  { question = '你编辑的内容还未保存，是否放弃编辑？', stay = '继续编辑', header }: UnsavedOptions = {},
): () => void {
  const closeQuestion = useRef<() => void>(undefined);
  // Closes the question too if the page is closed by a save that was still running.
  useEffect(() => () => closeQuestion.current?.(), []);
  const ask = () => {
    const leave = { text: '放弃', style: 'cancel', onPress: navigation.goBack } as const;
    closeQuestion.current = alert(null, question, [leave, { text: stay }]);
  };
  useHeader({ ...header, onBack: changed ? ask : undefined });
  return changed ? ask : navigation.goBack;
}
