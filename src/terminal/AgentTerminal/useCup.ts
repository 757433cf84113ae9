import { cupOf } from './cups';
import { saysTheSame, type Terminal, useScreen } from './terminal';

/** The texts about the member's cup. They change every minute. */
export const useCup = (terminal: Terminal) => useScreen(terminal, cupOf, saysTheSame);
