import { useEffect, useEffectEvent, useRef } from 'react';
import { useAppSelector } from '../shell/store';
import type { JobDescriptionRecord } from '../store/records/need';
import { patchById, withoutId } from '../store/slice';

type Needs = JobDescriptionRecord[];

/** Lays a changed need over its older self, or puts it first in a list that it belongs to. */
export function withNeed(needs: Needs, changed: JobDescriptionRecord, belongs: boolean): Needs {
  if (needs.some(({ id }) => id === changed.id)) return patchById(needs, changed.id, changed);
  return belongs ? [changed, ...needs] : needs;
}

/**
 * Keeps a list of needs in step with what any other page saves or deletes.
 * `belongs` tells whether a need that the list lacks has its place there.
 */
export function useChangedNeeds(
  update: (change: (needs: Needs) => Needs) => void,
  belongs: (need: JobDescriptionRecord) => boolean,
) {
  const changed = useAppSelector(({ Profile }) => Profile.updatedJDData);
  const deleted = useAppSelector(({ Profile }) => Profile.deletedJDData);
  // What was changed before the list existed is in its first answer.
  const before = useRef({ changed, deleted }).current;
  const showChange = useEffectEvent((need: typeof changed) => {
    if (need && need !== before.changed) update((needs) => withNeed(needs, need, belongs(need)));
  });
  const showRemoval = useEffectEvent((need: typeof deleted) => {
    if (need && need !== before.deleted) update((needs) => withoutId(needs, need.id));
  });
  useEffect(() => showChange(changed), [changed]);
  useEffect(() => showRemoval(deleted), [deleted]);
}
