import { cupOf } from './cups';
import { saysTheSame, type Terminal, useScreen } from './terminal';

/** The member's cup in words; it changes by the minute. */
export const useCup = (terminal: Terminal) => useScreen(terminal, cupOf, saysTheSame);
