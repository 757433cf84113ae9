import { events } from '../platform/events';

type Kind = 'error' | 'success' | 'info';

export interface DropDown {
  show(kind: Kind, message: string): void;
}

let dropDown: DropDown | undefined;
/** A message that came before the banner was ready. */
let early: [Kind, string] | undefined;

const show = (kind: Kind) => (_title: string, message: string) => {
  // In a broken answer, the message may not be a string.
  if (!message || typeof message !== 'string') return;
  if (dropDown) dropDown.show(kind, message);
  else early = [kind, message];
};

/** Shows a banner above everything else. The title is ignored. */
export const DropDownHolder = {
  setDropDown(widget: DropDown | undefined) {
    dropDown = widget;
    if (widget && early) widget.show(...early);
    early = undefined;
  },
  getDropDown: () => dropDown,
  showError: show('error'),
  showSuccess: show('success'),
  showInfo: show('info'),
};

events.on('PlatformNotice', ({ kind, text }) => show(kind)('', text));
