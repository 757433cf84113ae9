import { request } from '../request';
import { loggerTypes as types } from '../types/loggerTypes';

/** Reports an error on the device to the server. Callers don't wait for the answer. */
export const uploadErrorToLogger = (text: string) =>
  request(types.POST_ERROR_TO_LOGGER, 'POST', '/logger/error', { params: { data: text } });
