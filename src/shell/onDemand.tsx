import { type ComponentType, useEffect, useState } from 'react';
import { offerNewVersion } from '../platform/newVersion';

interface Options {
  /**
   * Repeats a failed load automatically. For components outside the screens, where no error page could offer
   * it.
   */
  patient?: boolean;
}

const PAUSE = 2000;

/**
 * Creates a component whose code is loaded when it is first shown, or earlier with `preload`. `React.lazy`
 * would delay it by 300 ms and never repeat a failed load.
 */
export function onDemand<Props extends object>(
  load: () => Promise<{ default: ComponentType<Props> }>,
  { patient }: Options = {},
) {
  let ready: ComponentType<Props> | undefined;
  const preload = async () => {
    ready ??= (await load()).default;
  };
  // biome-ignore lint/correctness/noComponentHookFactories: called once for each module, never while drawing
  function OnDemand(props: Props) {
    const [Found, setFound] = useState(() => ready);
    const [failure, setFailure] = useState<unknown>();
    useEffect(() => {
      if (Found) return;
      let again: ReturnType<typeof setTimeout>;
      const retry = () => {
        again = setTimeout(start, PAUSE);
      };
      const fail = (error: unknown) => {
        setFailure(error);
        offerNewVersion();
      };
      const start = () => preload().then(() => setFound(() => ready), patient ? retry : fail);
      start();
      return () => clearTimeout(again);
    }, [Found]);
    // The error boundary around the screen offers to try again.
    if (failure) throw failure;
    return Found ? <Found {...props} /> : null;
  }
  return Object.assign(OnDemand, { preload });
}
