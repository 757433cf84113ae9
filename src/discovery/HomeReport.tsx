import { useState } from 'react';
import type { ScreenProps } from '../shell/navigation';
import { reportUser } from '../store/actions/homeActions';
import { ReportForm } from '../ui/forms/ReportForm';

/** Reports a member. */
export default function HomeReport({ navigation, route }: ScreenProps<'HomeReport'>) {
  // The page never turns into a report about somebody else.
  const [{ reports, userId }] = useState(route.params);
  return <ReportForm reports={reports} report={(body) => reportUser(body, userId)} navigation={navigation} />;
}
