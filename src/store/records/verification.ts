import type { ExperienceRecord, SpeedVerify } from './member';

export type ReviewStatus = 'pending' | 'approved' | 'rejected';

/** The state of the member's own verification. */
export interface VerificationStatusRecord {
  /** The number of verified members of the whole service. */
  total_verified_user_count: number;
  /** Whether the real name is verified. */
  zhima_name_verified: boolean;
  speed_verify: SpeedVerify;
  /** The review of the identity card. Missing until the member sends one. */
  user_id_verification_data?: {
    status: ReviewStatus;
    status_formatted: string;
    image?: string;
    reviewer_comment?: string;
  };
  /** The state of verifying the member's work or education. */
  verified_status: 'none' | ReviewStatus;
  verified_formatted?: string;
  current_professional_experience_data?: ExperienceRecord;
  /** True until the real name is verified: work and education can't be verified before. */
  locked: boolean;
}

/** The data for a quick check of name and identity card by an outside service. */
export interface QuickCheckBody {
  cert_name: string;
  cert_no: string;
  /** The address to which the outside page returns. */
  return_url: string;
  cert_type: 'IDENTITY_CARD';
  use_credit: true;
}

export interface QuickCheckRecord {
  /** The number with which the app asks for the result. */
  biz_no: string;
  /** The address of the outside page. */
  certify_url: string;
}

/** The documents that prove an entry about work or education. */
export interface ExperienceProofBody {
  experienceable_id: number;
  experienceable_type: 'ProfessionalExperience' | 'EducationalExperience';
  /** The addresses of the uploaded pictures. */
  business_card: string;
  business_card_extra?: string;

  // Only for investors.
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
  /** 0 stands for "until now". */
  end_year: number;
  responsibility: string;
}

export interface EducationBody {
  school: string;
  major: string;
  degree: string;
  start_year: number;
  /** 0 stands for "until now". */
  end_year: number;
  description: string;
}
