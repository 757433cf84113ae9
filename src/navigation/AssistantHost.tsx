import { useEffect, useRef, useSyncExternalStore } from 'react';
import type { AssistantProps } from '../assistant';
import { aiEntry } from '../shell/aiEntry';
import { member } from '../shell/member';
import type { RouteName } from '../shell/navigation';
import { onDemand } from '../shell/onDemand';
import { repeatInFront } from '../shell/repeatInFront';
import { ScreenBoundary } from '../ui/ScreenBoundary';

const Assistant = onDemand(() => import('../assistant'), { patient: true });
const runtime = async () => (await import('../assistant/core')).assistantRuntime;

const PERIOD = 15_000;

/** Loads the assistant's code only for members who have it. */
async function bootstrap() {
  const offer = await aiEntry.look();
  if (offer) await (await runtime()).connect(offer);
}

const refresh = async () => (await runtime()).refreshNotifications();

/**
 * Checks on every page, on returning to the app and every 15 seconds whether the member has the assistant, and
 * loads its news.
 */
function useFreshness(routeName: RouteName) {
  const previous = useRef(routeName);
  useEffect(() => {
    let wasElite = previous.current === 'Elite' && routeName !== 'Elite';
    previous.current = routeName;
    if (routeName === 'Launch') return;
    const isOpen = () => aiEntry.get() === 'ai_assistant';
    return repeatInFront(async (fresh) => {
      if (isOpen() && !fresh) return refresh();
      await bootstrap();
      // After the membership page the assistant's credits may have changed.
      if (wasElite && isOpen()) await refresh();
      wasElite = false;
    }, PERIOD);
  }, [routeName]);
}

interface AssistantHostProps extends AssistantProps {
  /** Whether the page in front is the first one of a tab. */
  tabRoot: boolean;
}

/** Shows the assistant above the tabs if the member has it. */
export function AssistantHost({ tabRoot, ...props }: AssistantHostProps) {
  const entry = useSyncExternalStore(aiEntry.watch, aiEntry.get, aiEntry.get);
  useFreshness(props.routeName);
  if (!tabRoot || entry !== 'ai_assistant') return null;
  return (
    <ScreenBoundary onFail={() => {}}>
      <Assistant key={member.id} {...props} />
    </ScreenBoundary>
  );
}
