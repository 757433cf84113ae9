import type { Redirect } from './common';

/** A task that earns a reward, with how far the member has come with it. */
export interface MissionRecord {
  id: number;
  cover: string;
  title: string;
  description: string;
  /** Members who have got the reward. */
  total_rewarded: number;
  /** Absent until the member has sent a proof. */
  status?: 'pending' | 'rejected' | 'approved' | 'rewarded';
  reward_icon: string;
  reward_title: string;
  /** The steps. */
  reward_instructions: { text: string; action?: { text: string; redirect: Redirect } }[];
  /** The proof that the member has sent. */
  user_data?: { user_image: string; status_description: string };
}

/** What a member has earned by inviting others. */
export interface ReferralRecord {
  rewards: {
    id: number;
    icon: string;
    title: string;
    description: string;
    /** The points suffice. */
    redeemable: boolean;
  }[];
  total_referrals: number;
  /** Points to spend. */
  remaining_credits: number;
  flyer: {
    title: string;
    /** Where the code on it leads. */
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
