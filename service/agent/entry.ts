import type { ClientCapabilities } from '../../src/store/records/groupAgent';
import type { Call, Routes } from '../route';
import type { Member } from '../world';

const VENUE_GUESTS = ['lin-zhixia', 'chen-muye', 'su-he'];

/** Where a member meets the AI: in the venue or through the assistant, never both. */
export const entryOf = (member: Member) =>
  VENUE_GUESTS.includes(member.slug) ? 'cafe_host' : 'ai_assistant';

/** Apps without the assistant have nothing to offer to its members, so the agent is off for them. */
function capabilities({ me, query }: Call): { data: ClientCapabilities } {
  const entry = me ? entryOf(me) : 'none';
  const supported = entry === 'ai_assistant';
  const enabled = entry === 'cafe_host' || (supported && Boolean(query.ai_assistant_schema));
  const assistant = { supported, schema_version: 1, effective_entry: entry };
  return {
    data: {
      surface: 'android_app',
      enabled,
      ...(!enabled && { reason: 'not_available' }),
      conversation_scope: 'global',
      projection_schema_version: 1,
      grounding_protocol_version: 'ga-grounding-v1',
      streaming: true,
      actions: { view_profile: true, invite_copy: true, admin_referral: true },
      venue_entry: {
        enabled: entry === 'cafe_host',
        contract_version: 'venue-entry-v1',
        default_space_id: 'community_cafe',
        request_schema_version: 2,
        queue_schema_version: 2,
        greeting_ttl_seconds: GREETING_SECONDS,
      },
      execution_modes: {
        supported: entry === 'cafe_host',
        contract_version: 1,
        request_schema_version: 3,
        queue_schema_version: 3,
        binding_schema_version: 1,
        default_mode: 'cafe_host',
        allowed_modes: ['cafe_host', 'group_agent'],
      },
      ...(query.ai_assistant_schema && { ai_assistant: assistant }),
    },
  };
}

/** How long after the member's arrival a greeting still makes sense. */
export const GREETING_SECONDS = 60;

export const entryRoutes: Routes = {
  'GET /micro/group_agent/client_capabilities': capabilities,
};
