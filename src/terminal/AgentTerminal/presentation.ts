/*
 * Decides whether the venue appears as a café or a bar, and supplies the matching texts.
 * `buildVenuePresentation` goes by a given mode or the clock, while `serverHost` derives a mode
 * from the agent's state. The token beside that mode lets a caller tell a new decision from one it
 * has already seen.
 */
import type { GroupAgentState } from '../../agent/types';
import { isHost, modeOfHost } from '../../agent/venue';
import type { HostMode } from '../../store/records/groupAgent';
import type { VisitCursor } from './visit';

export type VenueMode = 'auto' | HostMode;

const DAY = {
  isNight: false,
  eyebrow: 'DAY CAFÉ · 今日营业',
  title: '白天，先给自己一杯咖啡',
  subtitle: '和 Barista 聊聊风味、日常，或一个还没想清楚的念头。只是坐坐也很好。',
  host: 'Barista · 理性 / 清晰',
  placeholder: '想喝什么，或和 Barista 随便聊聊…',
};
const NIGHT: VenuePresentation = {
  isNight: true,
  eyebrow: 'NIGHT BAR · 今晚营业',
  title: '夜晚，慢慢喝一杯',
  subtitle: '今晚不急着找答案。和 Bartender 随便聊聊，一个念头也可以飘得很远。',
  host: 'Bartender · 开放 / 创意',
  placeholder: '想喝什么，或和 Bartender 聊聊…',
};

export type VenuePresentation = typeof DAY;

/** A café from six in the morning, a bar from six in the evening, by the device's clock. */
export function buildVenuePresentation(now = Date.now(), mode: VenueMode = 'auto'): VenuePresentation {
  const hour = new Date(now).getHours();
  // A forced mode beats the clock. With 'auto', hour 17 gives day, while 18 and 5 give night.
  return mode === 'night' || (mode !== 'day' && (hour >= 18 || hour < 6)) ? NIGHT : DAY;
}

/** Returns which host the service has chosen, and a token that changes with each such decision. */
export function serverHost(
  { debug, activeRun, runs, greeting, ...state }: GroupAgentState,
  visit: VisitCursor,
): { token: string; mode: HostMode } | undefined {
  if (debug.adminMode) return undefined;
  // Without the null check, a greeting and a visit that both lack an id would count as a match.
  const isGreeting = !greeting.superseded && greeting.visitId !== null && greeting.visitId === visit.visitId;
  const choices = [
    { host: activeRun?.runId && runs[activeRun.runId]?.hostAgentId, from: `run:${activeRun?.runId}` },
    { host: isGreeting && greeting.hostAgentId, from: `visit:${greeting.runId}` },
    { host: state.activeHostAgentId, from: `history:${state.conversationId}:${state.episodeId}` },
  ];
  // The order is the priority: running answer, greeting, history. If the first host named isn't a
  // known one, the later ones aren't tried.
  const { host, from } = choices.find((choice) => choice.host) ?? {};
  return isHost(host) ? { token: `${from}:${host}`, mode: modeOfHost(host) } : undefined;
}
