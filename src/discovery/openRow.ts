import { alert as ask } from '../platform/dialogs';
import { KMNativeBridge } from '../platform/KMNativeBridge';
import { NotificationHandler } from '../shell/NotificationHandler';
import type { Steps } from '../shell/navigation';
import { send } from '../shell/store';
import { showHideAlert } from '../store/actions/loginActions';
import type { GlobalAlert, Redirect } from '../store/records/common';

/** What may stand between a row and what it opens. */
interface Gate {
  /** False for a guest. A list that doesn't know is open to everybody. */
  login?: boolean;
  /** The server's alert, shown instead. */
  alert?: GlobalAlert;
}

interface Row {
  id: number;
  is_vip?: boolean;
  redirect?: Redirect;
  idea_id?: number;
  video?: { url: string };
}

function showLoginAlert(navigation: Steps): void {
  ask('提示', '你当前没有登录，不能访问此页面', [
    { text: '取消', style: 'cancel' },
    { text: '去登录', onPress: () => navigation.navigate('Signup') },
  ]);
}

/** Whether the way is free. If not, the member sees why. */
export function passes({ login = true, alert }: Gate, navigation: Steps): boolean {
  if (!login) showLoginAlert(navigation);
  else if (alert) send(showHideAlert(true, alert));
  else return true;
  return false;
}

/** What a tap on a row of partners does, in every list of them. */
export function openRow(row: Row, navigation: Steps, gate: Gate = {}): void {
  if (!passes(gate, navigation)) return;
  const { id, is_vip: isVip, redirect, idea_id: ideaId } = row;
  if (redirect) {
    NotificationHandler.handleNotification({ redirect, navigator: navigation, currentRoute: 'Home' });
  } else if (ideaId) {
    navigation.navigate('IdeaDetail', { ideaId });
  } else {
    navigation.navigate('HomeDetail', { userId: id, isVip });
  }
}

export function playVideo({ video }: Pick<Row, 'video'>, navigation: Steps, gate: Gate = {}): void {
  if (video && passes(gate, navigation)) KMNativeBridge.pushToVideoPlayerController(video.url);
}
