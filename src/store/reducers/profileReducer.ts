/*
 * Joins the four handler tables into one reducer over a shared state. If two tables name the same
 * action type, only the later handler runs.
 */
import { reducerOf } from '../slice';
import { accountHandlers } from './profileAccount';
import { careerHandlers } from './profileCareer';
import { listHandlers } from './profileLists';
import { paymentHandlers } from './profilePayment';
import { initialProfileState, type ProfileState } from './profileState';

export const profileReducer = reducerOf<ProfileState>(initialProfileState, {
  ...accountHandlers,
  ...careerHandlers,
  ...listHandlers,
  ...paymentHandlers,
});
