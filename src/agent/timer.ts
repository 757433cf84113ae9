/** A timer that runs once. Setting it again replaces the earlier one. */
export function createTimer() {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const clear = () => {
    clearTimeout(timer);
    timer = undefined;
  };
  return {
    isSet: () => timer !== undefined,
    clear,
    set(delay: number, work: () => void) {
      clear();
      timer = setTimeout(() => {
        timer = undefined;
        work();
      }, delay);
    },
  };
}
