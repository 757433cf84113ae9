/*
 * Holds the action type for sending an error to the logger.
 */
import { actionTypes } from '../actionTypes';

export const loggerTypes = actionTypes('kinmora_rn/logger/', ['POST_ERROR_TO_LOGGER']);
