import { confirm } from '../platform/dialogs';
import { showHideAlert } from '../store/actions/loginActions';
import type { GlobalAlert } from '../store/records/common';
import { member } from './member';
import type { Navigation, Steps } from './navigation';
import { send } from './store';

/** What can keep a member from opening a row. */
export interface Gate {
  /** False for guests. Lists that don't set it are open to everybody. */
  login?: boolean;
  /** An alert from the server, which is shown instead. */
  alert?: GlobalAlert;
}

/** Whether the row can be opened. If not, the member is told why. */
export function passes({ login = true, alert }: Gate, navigation: Steps): boolean {
  if (!login) {
    const signIn = () => navigation.navigate('Signup');
    confirm('你当前没有登录，不能访问此页面', '去登录', signIn, { title: '提示' });
  } else if (alert) send(showHideAlert(true, alert));
  else return true;
  return false;
}

/** Returns the navigation for a page that guests can see, but from which only members can open others. */
export const membersOnly = (navigation: Navigation): Navigation => ({
  ...navigation,
  navigate(...step: unknown[]) {
    if (passes({ login: !!member.token }, navigation))
      (navigation.navigate as (...step: unknown[]) => void)(...step);
  },
});
