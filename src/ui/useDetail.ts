import { useState } from 'react';
import { useSend } from '../shell/store';
import { bodyOf, type RequestAction, type ResponseBody, type ResultAction } from '../store/request';

/**
 * Loads the record of a detail page, which the store then holds. `failed` is the reason if the last attempt has
 * brought no record. `renew` loads it again without hiding what is shown.
 */
export function useDetail<Detail extends object>() {
  const send = useSend();
  const [loading, setLoading] = useState(true);
  const [failed, setFailed] = useState<unknown>();

  const renew = (request: RequestAction<ResponseBody<Detail>>) =>
    // A record that is read in two parts rejects when that fails. All other requests resolve with an error.
    send(request).catch((error): ResultAction<ResponseBody<Detail>> => ({ type: request.type, error }));

  async function load(request: RequestAction<ResponseBody<Detail>>) {
    setLoading(true);
    const result = await renew(request);
    setFailed(bodyOf(result)?.data ? undefined : (result.error ?? true));
    setLoading(false);
  }
  return { loading, failed: loading ? undefined : failed, load, renew };
}
