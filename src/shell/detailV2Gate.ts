/*
 * Decides whether detail pages are loaded in two parts. The decision combines the app version, two
 * server switches and the member's own choice, which are kept in storage and read again for every
 * decision. Profile data and the member's switch write those keys, so a change takes effect at the
 * next read without any state in memory.
 */
import { appConstants } from '../appConstants';
import { storage } from '../platform/storage';
import { isVersionAtLeast } from './commonUtils/versions';

const {
  DETAIL_V2_APP_VERSION,
  DETAIL_V2_DEFAULT_ENABLED,
  DETAIL_V2_FORCE_OFF_KEY,
  DETAIL_V2_MIN_APP_VERSION,
  DETAIL_V2_SERVER_DEFAULT_KEY,
  DETAIL_V2_STORAGE_KEY,
  DETAIL_V2_USER_OVERRIDE_KEY,
} = appConstants;

/** Whether detail pages are read in two parts, and for which reason. */
export interface DetailV2GateState {
  versionOk: boolean;
  forceOff: boolean;
  serverDefault: boolean;
  userOptIn: boolean;
  effective: boolean;
  /** Whether the member's own switch has no effect. */
  locked: boolean;
  /**
   * Missing when the member's own switch decides. If several reasons apply, the version comes
   * before the emergency switch, and that before the server default.
   */
  lockReason?: 'version' | 'force_off' | 'server';
}

const isOn = (flag: unknown) => flag === '1' || flag === 'true' || flag === true || flag === 1;

/** Whether the app is new enough for what needs this version. */
export const isAppVersionAtLeast = (minimum: string, version: string = DETAIL_V2_APP_VERSION): boolean =>
  isVersionAtLeast(version, minimum);

export async function getDetailV2GateState(): Promise<DetailV2GateState> {
  // If storage can't be read, the switches count as unset, and the built-in default decides.
  const stored = await storage
    .multiGet([
      DETAIL_V2_USER_OVERRIDE_KEY,
      DETAIL_V2_SERVER_DEFAULT_KEY,
      DETAIL_V2_FORCE_OFF_KEY,
      DETAIL_V2_STORAGE_KEY,
    ])
    .catch(() => ({}) as Record<string, string | null>);
  const server = stored[DETAIL_V2_SERVER_DEFAULT_KEY] ?? null;
  // The older key is consulted only without an override, and only its "on" matters: an "off" there
  // counts as no choice.
  const override = stored[DETAIL_V2_USER_OVERRIDE_KEY] ?? (isOn(stored[DETAIL_V2_STORAGE_KEY]) ? '1' : null);

  const versionOk = isAppVersionAtLeast(DETAIL_V2_MIN_APP_VERSION);
  const forceOff = isOn(stored[DETAIL_V2_FORCE_OFF_KEY]);
  const serverDefault = isOn(server);
  const userOptIn = isOn(override);
  // Unset differs from off: a stored '0' from the server or the member already rules out the
  // built-in default.
  const undecided = server === null && override === null;
  const wanted = serverDefault || userOptIn || (undecided && DETAIL_V2_DEFAULT_ENABLED);
  const lockReason = !versionOk ? 'version' : forceOff ? 'force_off' : serverDefault ? 'server' : undefined;
  return {
    versionOk,
    forceOff,
    serverDefault,
    userOptIn,
    effective: versionOk && !forceOff && wanted,
    locked: lockReason !== undefined,
    lockReason,
  };
}

export const isDetailV2Enabled = async () => (await getDetailV2GateState()).effective;

/** Stores the member's choice. Rejects if it can't be stored. */
export async function setDetailV2UserOverride(on: boolean): Promise<DetailV2GateState> {
  const value = on ? '1' : '0';
  // A failed first write rejects before the older key is touched. The returned state is read back,
  // so it may still be off after opting in, for example under the emergency switch.
  await storage.set(DETAIL_V2_USER_OVERRIDE_KEY, value);
  await storage.set(DETAIL_V2_STORAGE_KEY, value);
  return getDetailV2GateState();
}

/** Stores the server's switches, which are part of the member's profile. */
export async function applyClientFlagsFromProfile(profile: unknown) {
  const flags = (profile as { client_flags?: Record<string, unknown> } | null | undefined)?.client_flags;
  // A missing flag is stored as '0', not left unset. A profile without `client_flags` therefore
  // clears earlier server switches and also ends the use of the built-in default.
  const stored = (flag: string) => (isOn(flags?.[flag]) ? '1' : '0');
  await storage
    .multiSet({
      [DETAIL_V2_SERVER_DEFAULT_KEY]: stored('detail_v2_enabled'),
      [DETAIL_V2_FORCE_OFF_KEY]: stored('detail_v2_force_off'),
    })
    .catch(() => {});
}
