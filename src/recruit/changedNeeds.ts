import { useLastChange } from '../shell/useLastChange';
import type { JobDescriptionRecord } from '../store/records/need';
import { patchById, withoutId } from '../store/slice';

type Needs = JobDescriptionRecord[];

/** Replaces the need in the list, or puts it first if it belongs there and is new. */
export function withNeed(needs: Needs, changed: JobDescriptionRecord, belongs: boolean): Needs {
  if (needs.some(({ id }) => id === changed.id)) return patchById(needs, changed.id, changed);
  return belongs ? [changed, ...needs] : needs;
}

/**
 * Keeps a list of needs up to date with changes made on other pages. `belongs` tells whether the list should
 * contain a need that it lacks.
 */
export function useChangedNeeds(
  update: (change: (needs: Needs) => Needs) => void,
  belongs: (need: JobDescriptionRecord) => boolean,
) {
  useLastChange(
    ({ Profile }) => Profile.updatedJDData,
    (need) => update((needs) => withNeed(needs, need, belongs(need))),
  );
  useLastChange(
    ({ Profile }) => Profile.deletedJDData,
    ({ id }) => update((needs) => withoutId(needs, id)),
  );
}
