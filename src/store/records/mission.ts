import type { Redirect } from './common';

/** A task with a reward, and the member's progress with it. */
export interface MissionRecord {
  id: number;
  cover: string;
  title: string;
  description: string;
  /** How many members have been rewarded. */
  total_rewarded: number;
  /** Undefined until the member has sent a proof. */
  status?: 'pending' | 'rejected' | 'approved' | 'rewarded';
  reward_icon: string;
  reward_title: string;
  /** The steps of the task. */
  reward_instructions: { text: string; action?: { text: string; redirect: Redirect } }[];
  /** The proof that the member has sent. */
  user_data?: { user_image: string; status_description: string };
}

/** The rewards for inviting other members. */
export interface ReferralRecord {
  rewards: {
    id: number;
    icon: string;
    title: string;
    description: string;
    /** Whether the member has enough points. */
    redeemable: boolean;
  }[];
  total_referrals: number;
  /** The points that the member can still spend. */
  remaining_credits: number;
  flyer: {
    title: string;
    /** The address in the flyer's QR code. */
    url: string;
    text: { top?: string; bottom?: string };
  };
}

export interface InvitationRecord {
  id: number;
  avatar: string;
  name: string;
  created_at_formatted: string;
  status_formatted: string;
}

export interface RedemptionRecord {
  id: number;
  title: string;
  created_at_formatted: string;
  status_formatted: string;
}
