interface Source {
  /**
   * Requests a page and keeps its rows, if no other page has been requested meanwhile. Returns whether it is the
   * last one, or undefined after a failure.
   */
  load: (page: number, isLatest: () => boolean) => Promise<{ isLast: boolean } | undefined>;
  /** The number of rows that the list has now. */
  count: () => number;
}

/** Decides which page a list loads next. */
export function createPager({ load, count }: Source) {
  let run = 0;
  let last = 0;
  /** The number of rows after the last page had loaded. */
  let brought = 0;
  /** The page to load again after a failure, or 0. */
  let failed = 0;

  function keep(page: number) {
    last = page;
    brought = count();
    failed = 0;
  }

  async function open(page: number) {
    run += 1;
    const mine = run;
    const isLatest = () => mine === run;
    const answer = await load(page, isLatest);
    if (!isLatest()) return;
    if (answer) keep(page);
    else failed = page;
    return answer;
  }

  async function more(): Promise<void> {
    const before = count();
    // After removing rows, the following ones have moved up into the last page, so it must be loaded again.
    const answer = await open(failed || (last > 0 && before < brought ? last : last + 1));
    // If no rows were added, the list view won't ask for the next page, so it is loaded here.
    if (answer && !answer.isLast && count() <= before) await more();
  }
  return { open, more, keep };
}

/** Leaves out repeated rows, which occur when new entries move others to the next page. */
export function eachOnce<Row>(rows: readonly Row[]): Row[] {
  const nameOf = (row: Row) => {
    const { id, type } = (row as { id?: unknown; type?: unknown } | null) ?? {};
    return id === undefined ? row : `${type} ${id}`;
  };
  return [...new Map(rows.map((row) => [nameOf(row), row])).values()];
}
