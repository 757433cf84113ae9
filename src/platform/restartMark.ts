/** The name that the browser window has while the app restarts itself. */
export const RESTART_MARK = 'kinmora restarted';
