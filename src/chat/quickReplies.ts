import { useEffect } from 'react';
import { storage } from '../platform/storage';
import { send, useAppSelector } from '../shell/store';
import { storeRoutines } from '../store/actions/messageActions';

const KEY = 'kinmora_message_routines';
const FIRST = ['你好，我对你的项目有兴趣，可以深入了解一下吗？'];

/** Saves the quick replies on this device. */
export function saveRoutines(routines: string[]): void {
  send(storeRoutines(routines));
  storage.set(KEY, JSON.stringify(routines)).catch(console.warn);
}

/** Returns the member's quick replies, the newest first, or undefined until they have been loaded. */
export function useRoutines(): string[] | undefined {
  const routines = useAppSelector(({ Message }) => Message.routines);
  useEffect(() => {
    if (routines) return;
    stored().then((known) => (known ? send(storeRoutines(known)) : saveRoutines(FIRST)));
  }, [routines]);
  return routines;
}

async function stored(): Promise<string[] | undefined> {
  try {
    const known: unknown = JSON.parse((await storage.get(KEY)) ?? 'null');
    return Array.isArray(known) ? known.filter((text) => typeof text === 'string') : undefined;
  } catch {
    return undefined;
  }
}
