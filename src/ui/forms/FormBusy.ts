import { createContext } from 'react';

/** By which a submit button tells its page that the form is being sent. */
export const FormBusy = createContext((_busy: boolean) => {});
