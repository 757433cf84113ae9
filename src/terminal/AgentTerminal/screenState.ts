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

/** Everything that the parts of the screen share. What only one of them needs is its own. */
export interface ScreenState {
  groupAgentState: GroupAgentState;
  visitCursor: VisitCursor;

  inputText: string;
  /** The line of the notice bar. */
  uiError: string | null;
  /** The host has been silent for long. */
  runWatchdogNotice: boolean;
  toast: string | null;
  keyboardVisible: boolean;

  /** The venue's clock, in milliseconds. Select what you show of it, not the time itself. */
  venueNow: number;
  /** Operators can force day or night. */
  venueMode: VenueMode;
  /** Day or night by the host whom the service has named in this visit. */
  resolvedVenueMode: 'day' | 'night' | null;

  drinkKey: string;
  drinkMenuOpen: boolean;
  tabletopCollapsed: boolean;
  /** The open question about a cup. */
  chatAccessConfirm: 'start' | 'replace' | 'search' | null;
  vipModalVisible: boolean;

  savedNotes: readonly string[];
  selectedNote: string | null;
  selectedCandidateId: string | null;
  selectedProjectResultId: string | null;

  historyOpen: boolean;
  /** An older conversation, to be read only, in place of the current one. */
  legacyHistory: readonly LegacyMessage[] | null;
  replyFontSize: 'standard' | 'large';
  reactionPicker: ReactionPicker | null;
  reactionSaving: boolean;

  debugEnabled: boolean;
  debugPanelOpen: boolean;
  /** The app talks to the host by itself. */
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
