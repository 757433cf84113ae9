import { events } from '../platform/events';

type Kind = 'error' | 'success' | 'info';

export interface DropDown {
  show(kind: Kind, message: string): void;
}

let dropDown: DropDown | undefined;
/** What was to be said before anything could show it. */
let early: [Kind, string] | undefined;

const show = (kind: Kind) => (_title: string, message: string) => {
  // A broken answer may hold anything in place of a text.
  if (!message || typeof message !== 'string') return;
  if (dropDown) dropDown.show(kind, message);
  else early = [kind, message];
};

/** Shows a banner over whatever is on the screen. The title is never shown. */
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
