/** The name of a browser window in which the app restarts itself. */
export const RESTART_MARK = 'kinmora restarted';
