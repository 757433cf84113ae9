import { confirm } from '../platform/dialogs';
import { selectText } from '../platform/selectText';
import { useAssistant } from './AssistantContext';

/** Puts a proposed text into the field. Other words there are only replaced after a question. */
export function useFill() {
  const { t, composer, field } = useAssistant();
  return (text: string) => {
    const typed = composer.draft.trim();
    const fill = () => {
      composer.setDraft(text);
      // Typing then replaces the text instead of going on behind it.
      requestAnimationFrame(() => selectText(field.current, text));
    };
    if (!typed || typed === text) return fill();
    confirm(t('fill_confirm'), t('fill'), fill, { title: t('fill_title') });
  };
}
