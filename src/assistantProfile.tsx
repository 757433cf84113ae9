import { Pages } from './navigation/Pages';
import { routes } from './routes';
import { createNavigator } from './shell/navigator';

/**
 * Creates the member pages that the assistant shows above the app, starting with this member. They have their
 * own navigator. Going back from the first page calls `onClose`.
 */
export function createAssistantProfileNavigator(userId: number) {
  let close = () => {};
  const navigator = createNavigator(
    routes,
    { stack: 'Home', name: 'HomeDetail', params: { userId } },
    { only: ['Home'], onLeave: () => close() },
  );
  // biome-ignore lint/correctness/noComponentHookFactories: called once for each member, never while drawing
  function AssistantProfile({ onClose }: { onClose: () => void }) {
    close = onClose;
    return <Pages navigator={navigator} routes={routes} />;
  }
  return Object.assign(AssistantProfile, { goBack: navigator.back });
}
