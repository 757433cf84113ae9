import { useRef, useState } from 'react';
import { useSend } from '../shell/store';
import { useOnce } from '../shell/useOnce';
import { bodyOf, type RequestAction } from '../store/request';

/**
 * Sends a request when the page opens and returns its answer. Forms for something new pass no request. `view`
 * contains the props for `LoadingErrorView`. `keep` replaces the answer, for example after a change. `renew` loads
 * it again without showing that.
 */
export function useAnswer<Body extends object>(
  request: (() => RequestAction<Body>) | undefined,
  onAnswer?: (body: Body) => void,
) {
  const send = useSend();
  const [loading, setLoading] = useState(!!request);
  const [error, setError] = useState<unknown>();
  const [answer, setAnswer] = useState<Body>();
  const changes = useRef(0);
  const keep: typeof setAnswer = (next) => {
    changes.current += 1;
    setAnswer(next);
  };

  async function load() {
    if (!request) return;
    setLoading(true);
    const result = await send(request());
    const body = bodyOf(result);
    setError(result.error);
    if (body) {
      keep(body);
      onAnswer?.(body);
    }
    setLoading(false);
  }
  useOnce(load);

  async function renew(again: RequestAction<Body>) {
    if (!answer) return;
    const before = changes.current;
    const body = bodyOf(await send(again));
    // A change that the member has made meanwhile may be missing in this answer.
    if (body && changes.current === before) keep(body);
  }

  return {
    answer,
    keep,
    renew,
    loading,
    view: { loading: loading && !answer, loaded: !!answer, error, onRetry: load },
  };
}
