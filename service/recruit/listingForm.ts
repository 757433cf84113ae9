import { dayText } from '../../src/shell/commonUtils/dayText';
import type { RecruitBody } from '../../src/store/records/recruit';
import { Refusal } from '../route';
import type { Listing } from './recruits';

/** Fills a listing from a member's form. The listing then has to be reviewed. */
export function takeListing(listing: Listing, body: RecruitBody) {
  const { title, slogan, vertical, sub_vertical = '', product, customer, highlights, ...facts } = body;
  const { partner_geo, partner_model, partner_money_min, partner_money_max, ...others } = facts;
  const { hq_city, current_scale, start_year, initial_period, licenses, onepagers, bp, ...rest } = others;
  const { my_role: _unused, ...forgotten } = rest;
  // The compiler reports any field of the form that isn't listed above.
  forgotten satisfies Record<string, never>;
  if (!title.trim() || !onepagers.length) {
    throw new Refusal(422, { error: '请写好项目名称并上传图文详情' });
  }
  Object.assign(listing, {
    title,
    slogan,
    vertical,
    sub_vertical,
    product,
    customer,
    highlights,
    partner_geo,
    partner_model,
    partner_money_min: Number(partner_money_min),
    partner_money_max: Number(partner_money_max),
    hq_city,
    current_scale: Number(current_scale),
    start_year: Number(start_year),
    // Only the form of a listing that was never published asks for it.
    initial_period: initial_period ?? listing.initial_period ?? '',
    licenses,
    onepagers,
    bp: bp && {
      url: bp.url,
      title: bp.title,
      uploaded_at_formatted: bp.uploaded_at_formatted ?? dayText(new Date()),
    },
    banner: onepagers[0],
    note: undefined,
    status: 'pending_approve',
  } satisfies Partial<Listing>);
}
