import { useEffect } from 'react';
import { useSend } from '../shell/store';
import { fetchUnreadMessageCount } from '../store/actions/connectionActions';

/** Asks for the unread counters once the first page of notices has arrived: they count as seen from then on. */
export function useCountersAfter(firstPage: object | undefined): void {
  const send = useSend();
  useEffect(() => {
    if (firstPage) send(fetchUnreadMessageCount());
  }, [firstPage, send]);
}
