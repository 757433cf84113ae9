/*
 * Builds complete agent states, messages and runs from defaults, so that a test names just the
 * fields it is about. The given fields are spread last and replace defaults whole, without merging
 * nested objects: a `connection` passed to `talk` must carry all four of its values.
 */
import { createInitialGroupAgentState } from '../src/agent/reducer';
import type { AgentRun, GroupAgentMessage, GroupAgentState } from '../src/agent/types';

/** The state of a conversation with the host that is loaded and connected. */
export const talk = (fields: Partial<GroupAgentState> = {}): GroupAgentState => ({
  ...createInitialGroupAgentState(),
  bootstrapStatus: 'ready',
  historyStatus: 'loaded',
  capability: {
    loaded: true,
    enabled: true,
    venueEntry: { supported: true, enabled: true },
    actions: { viewProfile: true, inviteCopy: true, adminReferral: true },
  },
  connection: {
    socket: 'connected',
    chatChannel: 'connected',
    taskChannel: 'connected',
    transportReady: true,
  },
  ...fields,
});

/**
 * The ids are null unless given, so a message that belongs to a run needs its `runId` in `fields`.
 */
export const said = (
  role: GroupAgentMessage['role'],
  text: string,
  fields: Partial<GroupAgentMessage> = {},
): GroupAgentMessage => ({
  id: null,
  role,
  text,
  createdAt: null,
  runId: null,
  clientMessageId: null,
  status: 'confirmed',
  source: 'server',
  ...fields,
});

/**
 * The run is still under way. `terminal` does not follow from `status`, so a finished run needs
 * both in `fields`.
 */
export const run = (runId: string, fields: Partial<AgentRun> = {}): AgentRun => ({
  runId,
  clientMessageId: null,
  status: 'progressing',
  terminal: false,
  lastSeq: 1,
  lastFingerprint: null,
  hadGap: false,
  progress: null,
  progressText: '',
  streamText: '',
  ...fields,
});
