/*
 * Describes the bodies that requests about listings and needs may carry, built from the small
 * shapes of ../shapes. The type given to form ties its fields to a body type of the app's records.
 * A route hands such a form to withBody, as listings.ts does with listingForm and videoForm, and
 * its handler then reads call.body in that type.
 */
import type { BusinessAssetBody, HiringBody, InterestBody, SeekingBody } from '../../src/store/records/need';
import type { RecruitBody } from '../../src/store/records/recruit';
import {
  answers,
  choice,
  digits,
  either,
  form,
  id,
  line,
  list,
  number,
  optional,
  type Shape,
  text,
} from '../shapes';

/**
 * The amounts, the scale and the start year go through Number in takeListing, where text that is
 * no number would become NaN.
 */
export const listingForm = form<RecruitBody>({
  title: line,
  slogan: line,
  vertical: line,
  sub_vertical: optional(line),
  my_role: optional(line),
  partner_geo: line,
  partner_model: line,
  partner_money_min: digits,
  partner_money_max: digits,
  product: line,
  customer: line,
  current_scale: digits,
  start_year: either(number, digits),
  hq_city: line,
  initial_period: optional(line),
  highlights: text,
  licenses: list(line),
  onepagers: list(line),
  bp: optional(
    form<NonNullable<RecruitBody['bp']>>({ url: line, title: line, uploaded_at_formatted: optional(line) }),
  ),
});

export const videoForm = form({ video: line });

/**
 * The two flags hold the texts 'true' and 'false'. Code that reads them must compare the text,
 * since a plain condition takes 'false' for true.
 */
export const needForm: Shape<HiringBody | SeekingBody> = either(
  form<HiringBody>({
    jd_id: optional(number),
    role: line,
    exp: line,
    benefit: line,
    can_remote: choice('true', 'false'),
    can_pt: choice('true', 'false'),
    description: text,
    idea_id: optional(number),
  }),
  form<SeekingBody>({ jd_id: optional(number), role: line, money: line, time: line, description: text }),
);

export const assetForm = form<BusinessAssetBody>({
  jd_id: optional(id),
  asset_type: optional(line),
  trade_type: optional(line),
  service_type: optional(line),
  form_data: answers,
});

export const interestForm = form<InterestBody>({ jd_id: id, form_data: answers });
export const removalForm = form({ jd_id: id });

/** The needs for which recruiting begins, and those for which it ends. */
export const recruitingForm = form({ jids: optional(list(number)), ujids: optional(list(number)) });
