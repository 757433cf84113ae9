import { createSlice } from '../reducer';
import { accountHandlers } from './profileAccount';
import { careerHandlers } from './profileCareer';
import { listHandlers } from './profileLists';
import { paymentHandlers } from './profilePayment';
import { initialProfileState, type ProfileState } from './profileState';

export const profileReducer = createSlice<ProfileState>(initialProfileState, {
  ...accountHandlers,
  ...careerHandlers,
  ...listHandlers,
  ...paymentHandlers,
});
