export interface DropDown {
  show(kind: 'error' | 'success' | 'info', message: string): void;
}

let dropDown: DropDown | undefined;

/** Shows a banner over whatever is on the screen. The title is never shown. */
export const DropDownHolder = {
  setDropDown(widget: DropDown | undefined) {
    dropDown = widget;
  },
  getDropDown: () => dropDown,
  showError: (_title: string, message: string) => dropDown?.show('error', message),
  showSuccess: (_title: string, message: string) => dropDown?.show('success', message),
  showInfo: (_title: string, message: string) => dropDown?.show('info', message),
};
