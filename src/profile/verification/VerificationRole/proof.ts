import { stringIsEmpty } from '../../../shell/commonUtils';
import type { ParamsOf } from '../../../shell/navigation';
import type { ExperienceProofBody } from '../../../store/records/verification';

/** The additional answers of an investor. The amounts are entries of the two lists below. */
export interface Investor {
  areas: string[];
  min: string;
  max: string;
  wechat: string;
}

export const SMALLEST = ['10万', '50万', '100万', '500万', '1000万以上'];
export const LARGEST = ['50万', '100万', '500万', '1000万', '2000万', '2000万以上'];

/** Returns the amount in units of 10,000 yuan. */
const amount = (text: string) => Number(text.replace(/\D/g, ''));

/** Returns the message for the first mistake. `investor` is only set when an investor is verified. */
export function mistakeIn(photos: readonly string[], investor?: Investor): string | undefined {
  if (!photos.length) return '图片不能为空';
  if (!investor) return undefined;
  const { areas, min, max, wechat } = investor;
  if (!areas.length) return '关注领域不能为空';
  if (!min) return '最小投资不能为空';
  if (!max) return '最大投资不能为空';
  if (amount(max) < amount(min)) return '最大投资额应大于最小投资';
  if (stringIsEmpty(wechat)) return '联系微信不能为空';
}

/** Builds the request. `urls` are the addresses of one or two photos. */
export function proofBody(
  { mode, currentRole }: Pick<ParamsOf<'VerificationRole'>, 'mode' | 'currentRole'>,
  [first = '', second]: readonly string[],
  investor?: Investor,
): ExperienceProofBody {
  return {
    experienceable_id: currentRole?.id ?? 0,
    experienceable_type: mode === 'edu' ? 'EducationalExperience' : 'ProfessionalExperience',
    business_card: first,
    ...(second ? { business_card_extra: second } : undefined),
    ...(investor && {
      investment_areas: investor.areas,
      investment_min: amount(investor.min),
      investment_max: amount(investor.max),
      wechat: investor.wechat,
    }),
  };
}
