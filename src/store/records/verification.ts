import type { ExperienceRecord, SpeedVerify } from './member';

export type ReviewStatus = 'pending' | 'approved' | 'rejected';

/** How far the member's own verification has come. */
export interface VerificationStatusRecord {
  /** Verified members of the whole service. */
  total_verified_user_count: number;
  /** The real name is confirmed. */
  zhima_name_verified: boolean;
  speed_verify: SpeedVerify;
  /** The review of the identity card by people; absent when none was asked for. */
  user_id_verification_data?: {
    status: ReviewStatus;
    status_formatted: string;
    image?: string;
    reviewer_comment?: string;
  };
  /** The verification of work or education. */
  verified_status: 'none' | ReviewStatus;
  verified_formatted?: string;
  current_professional_experience_data?: ExperienceRecord;
  /** Work and education can't be verified before the real name is. */
  locked: boolean;
}

/** A quick check of name and identity card by an outside service. */
export interface QuickCheckBody {
  cert_name: string;
  cert_no: string;
  /** Where the outside page leads at its end. */
  return_url: string;
  cert_type: 'IDENTITY_CARD';
  use_credit: true;
}

export interface QuickCheckRecord {
  /** Under which the result is asked for. */
  biz_no: string;
  /** The outside page. */
  certify_url: string;
}

/** Papers that prove a spell of work or education. */
export interface ExperienceProofBody {
  experienceable_id: number;
  experienceable_type: 'ProfessionalExperience' | 'EducationalExperience';
  /** Addresses of the uploaded pictures. */
  business_card: string;
  business_card_extra?: string;

  // Of an investor.
  investment_areas?: string[];
  /** In units of 10,000 yuan. */
  investment_min?: number;
  investment_max?: number;
  wechat?: string;
}

export interface IdentityProofBody {
  cert_name: string;
  cert_no: string;
  image: string;
}

export interface WorkBody {
  company: string;
  title: string;
  start_year: number;
  /** 0 = until now. */
  end_year: number;
  responsibility: string;
}

export interface EducationBody {
  school: string;
  major: string;
  degree: string;
  start_year: number;
  /** 0 = until now. */
  end_year: number;
  description: string;
}
