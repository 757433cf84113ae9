import { useState } from 'react';
import type { ScreenProps } from '../shell/navigation';
import { reportIdea } from '../store/actions/ideaActions';
import { ReportForm } from '../ui/forms/ReportForm';

/** Reports a project. */
export default function IdeaReport({ navigation, route }: ScreenProps<'IdeaReport'>) {
  // Keeps the first parameters, so that the page can't turn into a report about another project.
  const [{ reports, ideaId }] = useState(route.params);
  return <ReportForm reports={reports} report={(body) => reportIdea(body, ideaId)} navigation={navigation} />;
}
