import { confirm } from '../platform/dialogs';
import { useAssistant } from './AssistantContext';

/** Puts a proposed text into the field. Other words there are only replaced after a question. */
export function useFill() {
  const { t, composer } = useAssistant();
  return (text: string) => {
    const typed = composer.draft.trim();
    if (!typed || typed === text) return composer.setDraft(text);
    confirm(t('fill_confirm'), t('fill'), () => composer.setDraft(text), { title: t('fill_title') });
  };
}
