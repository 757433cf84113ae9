import { reducerOf } from '../slice';

export interface LoggerState {
  logs: string[];
}

/** The slice stays empty: errors are only stored on the server. */
export const loggerReducer = reducerOf<LoggerState>({ logs: [] }, {});
