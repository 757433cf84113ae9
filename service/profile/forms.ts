/*
 * Sets which fields the profile requests carry and of what kind. The skill and verification routes
 * hand a form to withBody together with a handler, which then works on the typed body. The forms
 * settle presence and kind only: blank names, identity numbers of a wrong form and unknown ids are
 * left to the handlers.
 */
import type { SocialAccount, SocialNetwork } from '../../src/store/records/member';
import type { BaseInfoBody, TagsBody } from '../../src/store/records/profile';
import type {
  EducationBody,
  ExperienceProofBody,
  IdentityProofBody,
  QuickCheckBody,
  WorkBody,
} from '../../src/store/records/verification';
import { choice, form, line, list, number, optional, text } from '../shapes';

/**
 * Everything in profile is optional, so a save can carry a new bio alone, while the name must come
 * each time.
 */
export const baseInfoForm = form<BaseInfoBody>({
  user: form<BaseInfoBody['user']>({ avatar: optional(line), name: line }),
  profile: form<BaseInfoBody['profile']>({
    province: optional(line),
    city: optional(line),
    industry: optional(line),
    bio: optional(text),
    gender: optional(choice(0, 1)),
    experience: optional(line),
    professional_experience_id: optional(number),
  }),
});

const account = optional(
  form<SocialAccount>({
    value: optional(line),
    level: optional(choice('to_all', 'to_verified', 'to_vip', 'to_friend', 'to_self')),
    action: optional(choice('copy', 'link', 'vip_page', 'verify_page')),
    follow_action: optional(choice('weixin')),
  }),
);

/** The request contains only the accounts that the member has changed. */
export const accountsForm = form<SocialNetwork>({
  wechat: account,
  weibo: account,
  linkedin: account,
  website: account,
});

export const tagForm = form({ name: line });
/**
 * A list that is left out keeps the member's present skills; an empty one clears them.
 */
export const tagsForm = form<TagsBody>({
  skill_ids: optional(list(number)),
  required_skill_ids: optional(list(number)),
});

/**
 * The tests save a job with end_year 0 and an empty responsibility, so both must count as given.
 */
export const workForm = form<WorkBody>({
  company: line,
  title: line,
  start_year: number,
  end_year: number,
  responsibility: text,
});

export const educationForm = form<EducationBody>({
  school: line,
  major: line,
  degree: line,
  start_year: number,
  end_year: number,
  description: text,
});

export const identityForm = form<IdentityProofBody>({ cert_name: line, cert_no: line, image: line });

/**
 * The id is looked up only among the entries of the given type.
 */
export const proofForm = form<ExperienceProofBody>({
  experienceable_id: number,
  experienceable_type: choice('ProfessionalExperience', 'EducationalExperience'),
  business_card: line,
  business_card_extra: optional(line),
  investment_areas: optional(list(line)),
  investment_min: optional(number),
  investment_max: optional(number),
  wechat: optional(line),
});

export const quickCheckForm = form<QuickCheckBody>({
  cert_name: line,
  cert_no: line,
  return_url: line,
  cert_type: choice('IDENTITY_CARD'),
  use_credit: choice(true),
});

/** Asks for the result of a quick check. */
export const resultForm = form({ biz_no: line });
