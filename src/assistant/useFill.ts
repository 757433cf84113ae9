import { confirm } from '../platform/dialogs';
import { selectText } from '../platform/selectText';
import { useAssistant } from './AssistantContext';

/** Puts a suggested text into the field. Asks before it replaces another text. */
export function useFill() {
  const { t, composer, field } = useAssistant();
  return (text: string) => {
    const typed = composer.draft.trim();
    const fill = () => {
      composer.setDraft(text);
      // Selects the text, so that typing replaces it.
      requestAnimationFrame(() => selectText(field.current, text));
    };
    if (!typed || typed === text) return fill();
    confirm(t('fill_confirm'), t('fill'), fill, { title: t('fill_title') });
  };
}
