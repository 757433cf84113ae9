import { storage } from '../platform/storage';
import { settings } from '../settings';

/** What the service allows this member and app to do with the group agent. */
type ClientCapabilities = Record<string, unknown>;

/** The contract that this app speaks; a service with another one keeps its agent to itself. */
const CONTRACT: ClientCapabilities = {
  enabled: true,
  conversation_scope: 'global',
  projection_schema_version: 1,
  grounding_protocol_version: 'ga-grounding-v1',
  streaming: true,
};

/** Nothing for a guest and when the service can't be asked: the member didn't ask for it, so no banner tells. */
export async function getCapabilities(): Promise<ClientCapabilities | undefined> {
  try {
    const token = await storage.get('user_token');
    if (!token) return undefined;
    const url = `${settings.restApi}/micro/group_agent/client_capabilities?surface=android_app`;
    const answer = await fetch(url, { headers: { Authorization: `Bearer ${token}` } });
    return answer.ok ? (await answer.json()).data : undefined;
  } catch {
    return undefined;
  }
}

export const isAgentSurfaceVisible = (capabilities?: ClientCapabilities): boolean =>
  Object.entries(CONTRACT).every(([key, value]) => capabilities?.[key] === value);
