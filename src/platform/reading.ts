import { createWatchers } from './watchers';

let running = 0;
const watchers = createWatchers();

function count(change: number) {
  running += change;
  watchers.tell();
}

/** Whether a file that the member has chosen is still being read. A form can't be sent without it. */
export const reading = {
  get: () => running > 0,
  watch: watchers.watch,
  /** Returns the same promise. */
  during<Result>(work: Promise<Result>): Promise<Result> {
    count(1);
    // Ends after the form has received the file.
    const end = () => setTimeout(count, 0, -1);
    work.then(end, end);
    return work;
  },
};
