import { useLastChange } from '../shell/useLastChange';

/** Calls `onChange` when the member has written or deleted a moment on another page. */
export function useOwnMoments(onChange: () => void): void {
  const tell = () => onChange();
  useLastChange(({ Moment }) => Moment.newMoment, tell);
  useLastChange(({ Moment }) => Moment.deletedMoment, tell);
}
