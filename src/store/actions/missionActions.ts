/*
 * Builds the actions for tasks, referrals and rewards. Each creator describes a server call and
 * none passes a payload of its own, so handlers work from the action type and the answer. The
 * tasks have paths under `/tasks`, and the invitations, redemptions and ad rewards belong to
 * `/referrals`.
 */
import type { InvitationRecord, MissionRecord, RedemptionRecord, ReferralRecord } from '../records/mission';
import { type ListBody, type PageQuery, type ResponseBody, request, seg } from '../request';
import { missionTypes as types } from '../types/missionTypes';

type Id = number | string;

export const fetchList = (pid?: string) =>
  request<ResponseBody<MissionRecord[]>>(types.FETCH_MISSION_LIST, 'GET', '/tasks', { params: { pid } });

export const fetchDetail = (missionId: Id) =>
  request<ResponseBody<MissionRecord>>(types.FETCH_MISSION_DETAIL, 'GET', `/tasks/${seg(missionId)}`);

/** Sends a screenshot as proof that the task is done. */
export const uploadMission = (missionId: Id, data: { image: string }) =>
  request<ResponseBody<MissionRecord>>(types.MISSION_SUBMIT, 'POST', `/tasks/${seg(missionId)}/submit`, {
    data,
  });

export const fetchReferrals = (pid?: string) =>
  request<ResponseBody<ReferralRecord>>(types.FETCH_REFERRAL_LIST, 'GET', '/referrals', { params: { pid } });

/**
 * The reward is named in the body, not in the path. The answer is a `ReferralRecord` like that of
 * `fetchReferrals`, so it can take the place of the loaded one.
 */
export const missionRedeem = (rewardId: Id) =>
  request<ResponseBody<ReferralRecord>>(types.MISSION_REDEEM, 'PUT', '/referrals/redeem', {
    data: { reward_id: rewardId },
  });

export const fetchInvitations = (params: PageQuery) =>
  request<ListBody<InvitationRecord>>(types.FETCH_INVITATION_LIST, 'GET', '/referrals/invites', { params });

export const fetchRedeems = (params: PageQuery) =>
  request<ListBody<RedemptionRecord>>(types.FETCH_REDEEM_LIST, 'GET', '/referrals/redeems', { params });

/**
 * The rows have the same record type as those of `fetchRedeems`. Only the path and the action type
 * keep the two lists apart.
 */
export const fetchAdRewards = (params: PageQuery) =>
  request<ListBody<RedemptionRecord>>(types.FETCH_AD_REWARDS, 'GET', '/referrals/ad_rewards', { params });
