import { useEffect, useState } from 'react';
import type { Navigation } from '../../shell/navigation';
import { useAppSelector, useSend } from '../../shell/store';
import { saveSoureData } from '../../store/actions/homeActions';
import type { RegistrantListBody, Registration } from '../../store/records/home';

/**
 * How the member registers for this group or event. The form notes its outcome in the store, which has room
 * for one registration: each page takes over what is said of its own and puts it back before the form opens.
 */
export function useRegistration(
  sourceId: number | string,
  first: RegistrantListBody | undefined,
  refresh: () => void,
  navigation: Navigation,
) {
  const send = useSend();
  const stored = useAppSelector(({ Home }) => Home.source);
  const [registration, setRegistration] = useState<Registration>();

  const joined = registration?.status === 'rsvped';
  const missing = joined && !!first && first.status !== 'rsvped';
  // The member's own entry is in the list from now on.
  useEffect(() => {
    if (missing) refresh();
  }, [missing, refresh]);
  useEffect(() => {
    if (!first || joined) return;
    const { status, status_formatted, form, form_data, rsvp_url } = first;
    send(saveSoureData({ sourceId, status, status_formatted, form, form_data, rsvp_url }));
  }, [first, joined, sourceId, send]);
  useEffect(() => {
    if (stored?.sourceId === sourceId) setRegistration(stored);
  }, [stored, sourceId]);

  return {
    registration,
    register() {
      if (!registration) return;
      send(saveSoureData(registration));
      const { form, form_data, rsvp_url } = registration;
      navigation.navigate('EventRegister', { form, form_data, rsvp_url, sourceId });
    },
  };
}
