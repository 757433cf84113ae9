interface Wish {
  /** The value for `accept` of a file input. */
  accept?: string;
  multiple?: boolean;
  /** Opens the camera at once on phones. */
  camera?: boolean;
}

/** Opens the browser's file picker. Resolves with an empty list if the member closes it. */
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
    // Some browsers don't report the chosen files of an input that isn't part of the page.
    document.body.append(field);
    field.click();
  });
}
