/*
 * Sends the request that saves or deletes an entry and goes back once it succeeded, with a
 * separate busy flag for each of the two.
 */
import { confirm } from '../platform/dialogs';
import type { Navigation } from '../shell/navigation';
import { useSend } from '../shell/store';
import type { RequestAction } from '../store/request';
import { useBusy } from '../ui/forms/useBusy';

/** Saves or deletes an entry about work or education, and closes its form afterwards. */
export function useExperienceChanges(navigation: Navigation) {
  const send = useSend();
  const [saving, runSaving] = useBusy();
  const [deleting, runDeletion] = useBusy();
  // Returns a function instead of sending at once, so that a deletion is sent after the member has
  // confirmed it, not before.
  const closeAfter = (request: RequestAction<object>) => async () => {
    const { error } = await send(request);
    // After an error the form stays open.
    if (!error) navigation.goBack();
  };
  return {
    saving,
    deleting,
    save: (request: RequestAction<object>) => void runSaving(closeAfter(request)),
    remove: (request: RequestAction<object>) =>
      confirm('确认要删除？', '删除', () => void runDeletion(closeAfter(request)), { destructive: true }),
  };
}
