/*
 * Checks which mistake is reported first for given photos and answers, and which request body is
 * built from them.
 */
import { type Investor, mistakeIn, proofBody } from './proof';

/**
 * Valid as it stands: both amounts are read as 1000, and equal amounts pass. The rows below spoil
 * one answer each, so the expected message has a single cause.
 */
const investor: Investor = { areas: ['农业'], min: '1000万以上', max: '1000万', wechat: 'km_he' };

test.each<[string[], Investor | undefined, string | undefined]>([
  [[], investor, '图片不能为空'],
  [['a'], undefined, undefined],
  [['a'], investor, undefined],
  [['a'], { ...investor, areas: [] }, '关注领域不能为空'],
  [['a'], { ...investor, min: '' }, '最小投资不能为空'],
  [['a'], { ...investor, max: '' }, '最大投资不能为空'],
  [['a'], { ...investor, max: '500万' }, '最大投资额应大于最小投资'],
  [['a'], { ...investor, wechat: ' ' }, '联系微信不能为空'],
])('photos %j of %j are answered by "%s"', (photos, who, mistake) =>
  expect(mistakeIn(photos, who)).toBe(mistake),
);

test('an investor’s amounts are sent as numbers, and a second photo only if there is one', () => {
  const role = { mode: 'role', currentRole: { id: 7, start_year: 2020, end_year: 0 } } as const;
  expect(proofBody(role, ['a'], { ...investor, max: '2000万以上' })).toEqual({
    experienceable_id: 7,
    experienceable_type: 'ProfessionalExperience',
    business_card: 'a',
    investment_areas: ['农业'],
    investment_min: 1000,
    investment_max: 2000,
    wechat: 'km_he',
  });
  // Without an investor the body has no investment fields, and the mode alone switches the
  // experience type.
  expect(proofBody({ ...role, mode: 'edu' }, ['a', 'b'])).toEqual({
    experienceable_id: 7,
    experienceable_type: 'EducationalExperience',
    business_card: 'a',
    business_card_extra: 'b',
  });
});
