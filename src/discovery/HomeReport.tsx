import { useState } from 'react';
import type { ScreenProps } from '../shell/navigation';
import { reportUser } from '../store/actions/homeActions';
import { ReportForm } from '../ui/forms/ReportForm';

/** Reports a member. */
export default function HomeReport({ navigation, route }: ScreenProps<'HomeReport'>) {
  // Keeps the first parameters, so that the page can't turn into a report about another member.
  const [{ reports, userId }] = useState(route.params);
  return <ReportForm reports={reports} report={(body) => reportUser(body, userId)} navigation={navigation} />;
}
