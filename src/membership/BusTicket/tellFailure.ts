import { DropDownHolder } from '../../shell/DropDownHolder';
import { failureOf, failureText } from '../../store/failure';
import type { ResponseBody } from '../../store/request';

/**
 * Shows a message of our own if the service gave none. The service's own messages are already on the screen.
 */
export function tellFailure(error?: unknown): undefined {
  const { body } = (error ?? {}) as { body?: ResponseBody };
  const silent = (failureOf(error) ?? 'refused') === 'refused' && !body?.info && !body?.error;
  if (silent) DropDownHolder.showError('', failureText(error));
  return undefined;
}
