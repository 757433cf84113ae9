import { useEffect, useState } from 'react';
import type { Navigation } from '../../shell/navigation';
import { useAppSelector, useSend } from '../../shell/store';
import { saveSoureData } from '../../store/actions/homeActions';
import type { RegistrantListBody, Registration } from '../../store/records/home';

/**
 * The member's registration for this group or event. The form saves its result in the store, which holds only
 * one registration. So each page copies its own from there, and puts it back before opening the form.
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
  // The list was loaded before the member joined, so it lacks the member's own entry.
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
