import { reducerOf } from '../slice';

export interface LoggerState {
  logs: string[];
}

/** What goes to the server's log is kept there alone. */
export const loggerReducer = reducerOf<LoggerState>({ logs: [] }, {});
