import { useRef, useState } from 'react';
import { DropDownHolder } from '../../shell/DropDownHolder';

/** Runs one task at a time. Further presses, such as the second one of a double tap, are ignored. */
export function useBusy() {
  const running = useRef(false);
  const [busy, setBusy] = useState(false);

  async function run(task: () => unknown) {
    if (running.current) return;
    running.current = true;
    try {
      const work = task();
      if (work instanceof Promise) {
        setBusy(true);
        await work;
      }
    } catch (error) {
      console.warn(error);
      DropDownHolder.showError('', '操作没有成功，请重试');
    }
    running.current = false;
    setBusy(false);
  }
  return [busy, run] as const;
}
