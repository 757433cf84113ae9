/*
 * Defines the action types for missions, referrals, invitations and rewards.
 */
import { actionTypes } from '../actionTypes';

/**
 * Two strings end in 'List' instead of 'LIST'. Types are matched by exact case, so use the
 * constants.
 */
export const missionTypes = actionTypes(
  'kinmora_rn/mission/',
  [
    'FETCH_MISSION_LIST',
    'FETCH_MISSION_LIST_SUCCESS',
    'FETCH_MISSION_LIST_FAIL',
    'FETCH_MISSION_DETAIL',
    'FETCH_MISSION_DETAIL_SUCCESS',
    'FETCH_MISSION_DETAIL_FAIL',
    'MISSION_SUBMIT',
    'MISSION_SUBMIT_SUCCESS',
    'MISSION_SUBMIT_FAIL',
    'FETCH_REFERRAL_LIST',
    'FETCH_INVITATION_LIST',
    'FETCH_REDEEM_LIST',
    'MISSION_REDEEM',
    'FETCH_AD_REWARDS',
  ],
  {
    FETCH_INVITATION_LIST: 'kinmora_rn/mission/FETCH_INVITATION_List',
    FETCH_REDEEM_LIST: 'kinmora_rn/mission/FETCH_REDEEM_List',
  },
);
