import type { SearchLog } from '../../store/records/groupAgent';

/** Sorts the searches newest first and numbers them from the oldest. Some have no valid time. */
export function newestFirst(logs: readonly SearchLog[]) {
  return logs
    .map((log, index) => ({ log, number: index + 1, at: Date.parse(log.timestamp ?? '') }))
    .sort((a, b) => b.at - a.at || b.number - a.number);
}

export const runOf = ({ run_id: id, search_id: search }: SearchLog) => id || search.split(':')[0];
