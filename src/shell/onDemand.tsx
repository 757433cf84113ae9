import { type ComponentType, useEffect, useState } from 'react';
import { offerNewVersion } from '../platform/newVersion';

interface Options {
  /** For what no screen stands around: a failed load is tried again by itself. */
  patient?: boolean;
}

const PAUSE = 2000;

/**
 * A component whose code is fetched when it is first shown, or earlier through `preload`.
 * `React.lazy` would hold it back for 300 ms and never try again after a failed load.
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
    // The error boundary around each screen offers another try.
    if (failure) throw failure;
    return Found ? <Found {...props} /> : null;
  }
  return Object.assign(OnDemand, { preload });
}
