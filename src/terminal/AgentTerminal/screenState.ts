import { createInitialGroupAgentState } from '../../agent/reducer';
import type { GroupAgentState } from '../../agent/types';
import { menuOf } from './drinks';
import { buildVenuePresentation, type VenueMode } from './presentation';
import { newVisit, type VisitCursor } from './visit';

/** The marked passage that the member is about to vote on, and where on the screen it was touched. */
export interface ReactionPicker {
  runId: string;
  spanId: string;
  quote: string;
  pageX: number;
  pageY: number;
  /** The vote so far. */
  score: number | null;
}

export interface LegacyMessage {
  message_id?: string;
  role?: string;
  text?: string;
}

/** The state that several parts of the screen use. A part keeps what only it needs itself. */
export interface ScreenState {
  groupAgentState: GroupAgentState;
  visitCursor: VisitCursor;

  inputText: string;
  /** Shown in the notice bar. */
  uiError: string | null;
  /** The host has been silent for a long time. */
  runWatchdogNotice: boolean;
  toast: string | null;
  keyboardVisible: boolean;

  /** The venue's clock in milliseconds. It ticks every second, so select what you show of it, not the time itself. */
  venueNow: number;
  /** Operators can force day or night. */
  venueMode: VenueMode;
  /** Day or night, if the service has named a host in this visit. */
  resolvedVenueMode: 'day' | 'night' | null;

  drinkKey: string;
  drinkMenuOpen: boolean;
  tabletopCollapsed: boolean;
  /** Which question about a cup is open. */
  chatAccessConfirm: 'start' | 'replace' | 'search' | null;
  vipModalVisible: boolean;

  savedNotes: readonly string[];
  selectedNote: string | null;
  selectedCandidateId: string | null;
  selectedProjectResultId: string | null;

  historyOpen: boolean;
  /** An older conversation that the history shows instead of the current one, read-only. */
  legacyHistory: readonly LegacyMessage[] | null;
  replyFontSize: 'standard' | 'large';
  reactionPicker: ReactionPicker | null;
  reactionSaving: boolean;

  debugEnabled: boolean;
  debugPanelOpen: boolean;
  /** A self-test is talking to the host. */
  selfTestActive: boolean;
}

export function createScreenState(now = Date.now()): ScreenState {
  return {
    groupAgentState: createInitialGroupAgentState(),
    visitCursor: newVisit(null),
    inputText: '',
    uiError: null,
    runWatchdogNotice: false,
    toast: null,
    keyboardVisible: false,
    venueNow: now,
    venueMode: 'auto',
    resolvedVenueMode: null,
    drinkKey: menuOf(buildVenuePresentation(now).isNight)[0]!.key,
    drinkMenuOpen: false,
    tabletopCollapsed: false,
    chatAccessConfirm: null,
    vipModalVisible: false,
    savedNotes: [],
    selectedNote: null,
    selectedCandidateId: null,
    selectedProjectResultId: null,
    historyOpen: false,
    legacyHistory: null,
    replyFontSize: 'standard',
    reactionPicker: null,
    reactionSaving: false,
    debugEnabled: false,
    debugPanelOpen: false,
    selfTestActive: false,
  };
}

/** Day or night, as the screen shows it. */
export const venueOf = ({ venueNow, venueMode, resolvedVenueMode, debugEnabled }: ScreenState) =>
  buildVenuePresentation(venueNow, resolvedVenueMode ?? (debugEnabled ? venueMode : 'auto'));
