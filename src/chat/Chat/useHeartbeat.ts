import { useCallback, useEffect, useRef } from 'react';
import { storage } from '../../platform/storage';
import { send } from '../../shell/store';
import { heartbeat } from '../../store/actions/messageActions';
import { chatIdOf } from '../../store/records/message';

const HOUR = 3_600_000;

/** Whether it is time to tell the service again that the two are in contact, which is done once a day. */
export const heartbeatDue = (now: number, last?: number) =>
  last === undefined || Math.abs(Math.round((now - last) / HOUR)) >= 24;

/** Returns the function to call after each message. */
export function useHeartbeat(contactNumber: string): () => void {
  const state = useRef<{ last?: number; busy?: boolean }>({}).current;
  const key = chatIdOf(contactNumber);
  useEffect(() => {
    storage.get(key).then((stored) => {
      if (stored) state.last ??= Number(stored);
    }, console.warn);
  }, [key, state]);

  return useCallback(async () => {
    const now = Date.now();
    if (state.busy || !heartbeatDue(now, state.last)) return;
    state.busy = true;
    const { error } = await send(heartbeat(contactNumber));
    state.busy = false;
    if (error) return;
    state.last = now;
    storage.set(key, String(now)).catch(console.warn);
  }, [contactNumber, key, state]);
}
