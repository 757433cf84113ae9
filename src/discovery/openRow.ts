/*
 * Decides where a tap on a partner row leads and plays a row's video, each only if the gate lets
 * the member through.
 */
import { KMNativeBridge } from '../platform/KMNativeBridge';
import { type Gate, passes } from '../shell/gate';
import { NotificationHandler } from '../shell/NotificationHandler';
import type { Steps } from '../shell/navigation';
import type { Redirect } from '../store/records/common';

interface Row {
  id: number;
  is_vip?: boolean;
  redirect?: Redirect;
  idea_id?: number;
  video?: { url: string };
}

/** Opens what a row in a list of partners leads to: a link, a project or a member. */
export function openRow(row: Row, navigation: Steps, gate: Gate = {}): void {
  // A refused gate ends the tap here; passes has then already shown the reason. The default empty
  // gate names neither a login state nor an alert.
  if (!passes(gate, navigation)) return;
  const { id, is_vip: isVip, redirect, idea_id: ideaId } = row;
  // The order is the rule: a link wins over a project, and a project over the member.
  if (redirect) {
    NotificationHandler.handleNotification({ redirect, navigator: navigation, currentRoute: 'Home' });
  } else if (ideaId) {
    navigation.navigate('IdeaDetail', { ideaId });
  } else {
    navigation.navigate('HomeDetail', { userId: id, isVip });
  }
}

export function playVideo({ video }: Pick<Row, 'video'>, navigation: Steps, gate: Gate = {}): void {
  // The video is checked first, so a row without one does not trigger the gate's messages.
  if (video && passes(gate, navigation)) KMNativeBridge.pushToVideoPlayerController(video.url);
}
