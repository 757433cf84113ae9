import { request } from '../request';
import { loggerTypes as types } from '../types/loggerTypes';

/** Tells the server of a failure that happened on the device; nobody waits for the answer. */
export const uploadErrorToLogger = (text: string) =>
  request(types.POST_ERROR_TO_LOGGER, 'POST', '/logger/error', { params: { data: text } });
