import { useEffect } from 'react';
import { useSend } from '../shell/store';
import { fetchUnreadMessageCount } from '../store/actions/connectionActions';

/** Updates the unread numbers after the first page of notifications, which the service then counts as read. */
export function useCountersAfter(firstPage: object | undefined): void {
  const send = useSend();
  useEffect(() => {
    if (firstPage) send(fetchUnreadMessageCount());
  }, [firstPage, send]);
}
