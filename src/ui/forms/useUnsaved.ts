import { alert } from '../../platform/dialogs';
import { type Navigation, useHeader } from '../../shell/navigation';

/**
 * Asks before the page is left with something that was typed, by the bar's arrow, the back key or the function
 * that it answers, which is for a page that draws its own way back.
 */
export function useUnsaved(
  changed: boolean,
  navigation: Pick<Navigation, 'goBack'>,
  question = '你编辑的内容还未保存，是否放弃编辑？',
  stay = '继续编辑',
): () => void {
  const ask = () =>
    alert(null, question, [{ text: '放弃', style: 'cancel', onPress: navigation.goBack }, { text: stay }]);
  useHeader({ onBack: changed ? ask : undefined });
  return changed ? ask : navigation.goBack;
}
