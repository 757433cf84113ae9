import type { ReactNode } from 'react';

/** Shows its children unless told to hide them; shown again, they start anew. */
export const Hideable = ({ hidden, children }: { hidden?: boolean; children?: ReactNode }) =>
  hidden ? null : children;
