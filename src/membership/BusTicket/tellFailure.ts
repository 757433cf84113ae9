import { DropDownHolder } from '../../shell/DropDownHolder';
import { failureOf, failureText } from '../../store/failure';
import type { ResponseBody } from '../../store/request';

/** Whatever the service says is on the screen already. Whoever pays reads something where it says nothing, too. */
export function tellFailure(error?: unknown): undefined {
  const { body } = (error ?? {}) as { body?: ResponseBody };
  const silent = (failureOf(error) ?? 'refused') === 'refused' && !body?.info && !body?.error;
  if (silent) DropDownHolder.showError('', failureText(error));
  return undefined;
}
