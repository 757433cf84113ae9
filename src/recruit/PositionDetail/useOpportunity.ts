import { useState } from 'react';
import type { ParamsOf } from '../../shell/navigation';
import { useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { fetchHomeNeed } from '../../store/actions/homeActions';
import type { JobDescriptionRecord } from '../../store/records/need';
import { bodyOf } from '../../store/request';
import { useChangedNeeds } from '../changedNeeds';

type Params = ParamsOf<'PositionDetail'>;

/** Returns the need if the parameters contain all of it. A list passes the whole record, a link only the id. */
const whole = ({ callBack: _, ...need }: Params) =>
  need.description ? (need as JobDescriptionRecord) : undefined;

/** Returns the need of the page and keeps it up to date with changes made in any form. */
export function useOpportunity(params: Params) {
  const send = useSend();
  const [need, setNeed] = useState(() => whole(params));
  const [failed, setFailed] = useState<unknown>();

  async function load() {
    // Some links lack the id.
    if (params.id === undefined) return setFailed(true);
    setFailed(undefined);
    const result = await send(fetchHomeNeed(params.id));
    const answer = bodyOf(result);
    if (answer?.id) setNeed(answer);
    else setFailed(result.error ?? true);
  }
  useOnce(() => {
    if (!need) load();
  });
  useChangedNeeds(
    (change) => setNeed((shown) => shown && (change([shown])[0] ?? shown)),
    () => false,
  );
  return { need, failed, load };
}
