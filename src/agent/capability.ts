/*
 * Checks the service's capability answer and turns it into the app's typed form. The main adapter
 * reads the common fields, stops early when the agent is off, and otherwise demands an exact
 * contract match. The venue and execution mode blocks are judged apart, so a mismatch there
 * switches off that part and leaves the agent on. The visibility check runs the same adapter and
 * treats a refusal as hidden.
 */
import { EXECUTION_MODES, type ExecutionMode } from '../store/records/groupAgent';
import type {
  AdapterResult,
  ExecutionModeCapability,
  GroupAgentApiResult,
  GroupAgentCapability,
  VenueCapability,
} from './types';
import { accept, type Fields, isBoolean, isOneOf, isRecord, isWhole, refuse } from './values';

/** The versions of the service's contracts that this app understands. A part with any other version stays off. */
const AGENT = {
  conversation_scope: 'global',
  projection_schema_version: 1,
  grounding_protocol_version: 'ga-grounding-v1',
  streaming: true,
};
const VENUE = {
  contract_version: 'venue-entry-v1',
  default_space_id: 'community_cafe',
  request_schema_version: 2,
  queue_schema_version: 2,
};
const MODES = {
  supported: true,
  contract_version: 1,
  request_schema_version: 3,
  queue_schema_version: 3,
  binding_schema_version: 1,
  default_mode: 'cafe_host',
};

/**
 * Looks at the contract's keys alone, so extra fields in the record do no harm, while a missing
 * key or the text "1" in place of 1 fails.
 */
const honours = (record: Fields, contract: Fields) =>
  Object.entries(contract).every(([key, value]) => record[key] === value);

export function adaptVenueCapability(block: unknown, surfaceEnabled: boolean): VenueCapability {
  // A block with `enabled: false` can still be supported. A greeting time of 9 or 121 seconds
  // makes it unsupported, and therefore off as well.
  const supported =
    isRecord(block) &&
    isBoolean(block.enabled) &&
    honours(block, VENUE) &&
    isWhole(block.greeting_ttl_seconds, 10, 120);
  return { supported, enabled: supported && surfaceEnabled && block.enabled === true };
}

export function adaptExecutionModes(block: unknown, enabled = true): ExecutionModeCapability {
  const modes = isRecord(block) && enabled && honours(block, MODES) ? block.allowed_modes : undefined;
  // The list must hold `cafe_host` because that is the default reported below, so an empty list
  // fails. A duplicate fails too: two equal entries make a set of size 1 against a length of 2.
  const isValid =
    Array.isArray(modes) &&
    modes.includes('cafe_host') &&
    modes.every((mode) => isOneOf(mode, EXECUTION_MODES)) &&
    new Set(modes).size === modes.length;
  if (!isValid) return { supported: false, allowedModes: [], defaultMode: 'cafe_host' };
  return {
    supported: true,
    allowedModes: [...modes] as ExecutionMode[],
    defaultMode: 'cafe_host',
    contractVersion: 1,
    requestSchemaVersion: 3,
    queueSchemaVersion: 3,
    bindingSchemaVersion: 1,
  };
}

const REASONS = ['not_available', 'maintenance', 'upgrade_required'];

/** Reads what the service allows. Its contract is checked only if the agent is on. */
export function adaptCapability(data: unknown): AdapterResult<GroupAgentCapability> {
  if (!isRecord(data) || !isBoolean(data.enabled)) return refuse('invalid_capability');
  const { surface, enabled, actions } = data;
  if (surface !== 'ios_app' && surface !== 'android_app') return refuse('invalid_capability');
  if (!enabled) {
    // An agent that is off is a valid answer, not a refusal. An unknown reason falls back to
    // `not_available`.
    const reason = isOneOf(data.reason, REASONS) ? data.reason : 'not_available';
    return accept({ enabled: false, surface, reason });
  }
  if (!honours(data, AGENT) || !isRecord(actions)) return refuse('unsupported_capability_contract');
  return accept({
    enabled: true,
    surface,
    conversationScope: 'global',
    projectionSchemaVersion: 1,
    groundingProtocolVersion: 'ga-grounding-v1',
    streaming: true,
    venueEntry: adaptVenueCapability(data.venue_entry, true),
    executionModes: adaptExecutionModes(data.execution_modes),
    actions: {
      viewProfile: actions.view_profile === true,
      inviteCopy: actions.invite_copy === true,
      adminReferral: actions.admin_referral === true,
    },
  });
}

/** Whether the app offers the agent at all, by the answer of `getCapabilities`. */
export function isAgentSurfaceVisible(answer?: Pick<GroupAgentApiResult, 'ok' | 'data'>): boolean {
  if (!answer?.ok) return false;
  const capability = adaptCapability(answer.data);
  return capability.success && capability.value.enabled;
}
