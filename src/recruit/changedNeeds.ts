import { useLastChange } from '../shell/useLastChange';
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
  useLastChange(
    ({ Profile }) => Profile.updatedJDData,
    (need) => update((needs) => withNeed(needs, need, belongs(need))),
  );
  useLastChange(
    ({ Profile }) => Profile.deletedJDData,
    ({ id }) => update((needs) => withoutId(needs, id)),
  );
}
