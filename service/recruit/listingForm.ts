import { dayText } from '../../src/shell/commonUtils/dayText';
import type { RecruitBody } from '../../src/store/records/recruit';
import { Refusal } from '../route';
import type { Listing } from './recruits';

const TEXTS = [
  'title',
  'slogan',
  'vertical',
  'sub_vertical',
  'partner_geo',
  'partner_model',
  'product',
  'customer',
  'hq_city',
  'initial_period',
  'highlights',
] as const;
const NUMBERS = ['partner_money_min', 'partner_money_max', 'current_scale', 'start_year'] as const;

/**
 * Fills a listing from a member's form. Fields that the form lacks stay as they are. The listing then has to be
 * reviewed.
 */
export function takeListing(listing: Listing, body: RecruitBody) {
  const { title, licenses = listing.licenses ?? [], onepagers, bp } = body;
  if (!title?.trim() || !onepagers?.length) {
    throw new Refusal(422, { error: '请写好项目名称并上传图文详情' });
  }
  for (const field of TEXTS) listing[field] = String(body[field] ?? listing[field] ?? '');
  for (const field of NUMBERS) listing[field] = Number(body[field] ?? listing[field] ?? 0);
  const uploaded_at_formatted = bp?.uploaded_at_formatted ?? dayText(new Date());
  listing.bp = bp && { url: bp.url, title: bp.title, uploaded_at_formatted };
  Object.assign(listing, { licenses, onepagers, banner: onepagers[0], note: undefined });
  listing.status = 'pending_approve';
}
