import { confirm } from '../platform/dialogs';
import { showHideAlert } from '../store/actions/loginActions';
import type { GlobalAlert } from '../store/records/common';
import { member } from './member';
import type { Navigation, Steps } from './navigation';
import { send } from './store';

/** What may stand between a row and what it opens. */
export interface Gate {
  /** False for a guest. A list that doesn't know is open to everybody. */
  login?: boolean;
  /** The server's alert, shown instead. */
  alert?: GlobalAlert;
}

/** Whether the way is free. If not, the member sees why. */
export function passes({ login = true, alert }: Gate, navigation: Steps): boolean {
  if (!login) {
    const signIn = () => navigation.navigate('Signup');
    confirm('你当前没有登录，不能访问此页面', '去登录', signIn, { title: '提示' });
  } else if (alert) send(showHideAlert(true, alert));
  else return true;
  return false;
}

/** The way out of a page that everybody may read, but only members leave for another one. */
export const membersOnly = (navigation: Navigation): Navigation => ({
  ...navigation,
  navigate(...step: unknown[]) {
    if (passes({ login: !!member.token }, navigation))
      (navigation.navigate as (...step: unknown[]) => void)(...step);
  },
});
