import { useLastChange } from '../shell/useLastChange';

/** Tells a page with the latest moment on it that the member has written or deleted one on the pages above. */
export function useOwnMoments(onChange: () => void): void {
  const tell = () => onChange();
  useLastChange(({ Moment }) => Moment.newMoment, tell);
  useLastChange(({ Moment }) => Moment.deletedMoment, tell);
}
