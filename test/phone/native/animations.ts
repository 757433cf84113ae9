/*
 * Jumps each started animation straight to its end and reports it to the callback it came with.
 * Starting stores the callback under the animation's id, and whichever comes first, the deferred
 * finish or a stop, removes it, so the callback runs only once.
 */
import { setImmediate } from 'node:timers';

interface Animation {
  toValue?: number;
}
type End = (result: { finished: boolean; value?: number }) => void;

const nothing = () => {};

/** Ends each animation at once, so that only its final state shows. */
export function createAnimations() {
  const running = new Map<number, End>();
  return {
    startAnimatingNode(id: number, _node: number, { toValue }: Animation, end: End) {
      running.set(id, end);
      // Waits until the caller has returned, which leaves time for a stop. After a stop, `delete`
      // returns false and the finish is dropped.
      setImmediate(() => {
        if (running.delete(id)) end({ finished: true, value: toValue });
      });
    },
    stopAnimation(id: number) {
      // Fetched before `delete`, which would lose it. An unknown or finished id does nothing.
      const end = running.get(id);
      if (running.delete(id)) end?.({ finished: false });
    },
    getValue: (_node: number, report: (value: number) => void) => report(0),
    startOperationBatch: nothing,
    finishOperationBatch: nothing,
    createAnimatedNode: nothing,
    updateAnimatedNodeConfig: nothing,
    startListeningToAnimatedNodeValue: nothing,
    stopListeningToAnimatedNodeValue: nothing,
    connectAnimatedNodes: nothing,
    disconnectAnimatedNodes: nothing,
    setAnimatedNodeValue: nothing,
    setAnimatedNodeOffset: nothing,
    flattenAnimatedNodeOffset: nothing,
    extractAnimatedNodeOffset: nothing,
    connectAnimatedNodeToView: nothing,
    disconnectAnimatedNodeFromView: nothing,
    restoreDefaultValues: nothing,
    dropAnimatedNode: nothing,
    addAnimatedEventToView: nothing,
    removeAnimatedEventFromView: nothing,
  };
}
