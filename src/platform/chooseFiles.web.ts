interface Wish {
  /** As the `accept` of a file field. */
  accept?: string;
  multiple?: boolean;
  /** Goes straight to the camera on a phone. */
  camera?: boolean;
}

/** The browser's own file chooser; an empty list when the member closes it. */
export function chooseFiles({ accept = '', multiple = false, camera = false }: Wish): Promise<File[]> {
  return new Promise((resolve) => {
    const field = document.createElement('input');
    field.type = 'file';
    field.accept = accept;
    field.multiple = multiple;
    if (camera) field.setAttribute('capture', 'environment');
    field.hidden = true;
    const done = () => {
      field.remove();
      resolve(Array.from(field.files ?? []));
    };
    field.addEventListener('change', done);
    field.addEventListener('cancel', done);
    // Some browsers forget a field that belongs to no page.
    document.body.append(field);
    field.click();
  });
}
