import { createContext } from 'react';

/** A submit button calls this function to tell its page whether the form is being sent. */
export const FormBusy = createContext((_busy: boolean) => {});
