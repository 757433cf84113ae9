/*
 * Checks the rules of the listing form: which mistake is reported first, how a form becomes a
 * request and how a stored listing becomes a form. The cases vary one valid form, so each shows
 * the effect of its own change.
 */
import type { RecruitRecord } from '../../store/records/recruit';
import { formOf, type ListingForm, mistakeIn, type Occasion, requestBody, rowsFor } from './listing';

const fresh: Occasion = { isNew: true, isInitial: true };
/**
 * Each row gets a filler, and the answers with rules of their own then replace it. The amounts
 * also test the comparison: as strings '10000' would sort before '900', but as numbers they're in
 * order.
 */
const sound: ListingForm = {
  answers: {
    ...Object.fromEntries(rowsFor(fresh).map(({ key }) => [key, 'x'])),
    vertical: '餐饮·咖啡',
    partner_money_min: '900',
    partner_money_max: '10000',
    start_year: '2023',
    highlights: '已有 3 家\n门店，用 SaaS tools 管理',
  },
  licenses: ['blob:a'],
  onepagers: ['https://old/1'],
};
/**
 * The size may be a number or a string, and both are held to the same limit: 10 passes and '10.5'
 * fails.
 */
const plan = (fileSize: number | string) => ({ filePath: 'blob:p', fileName: '手册.pdf', fileSize });
const answers = (change: ListingForm['answers']) => ({ answers: { ...sound.answers, ...change } });

// Cases with two mistakes fix the order of the checks: an empty title comes before an empty
// slogan, and the amounts before the product. A title of only white space counts as empty.
test.each<[Partial<ListingForm>, Occasion, string | undefined]>([
  [{}, fresh, undefined],
  [answers({ title: ' \n', slogan: '' }), fresh, '项目名称不能为空'],
  [answers({ partner_money_max: '899', product: '' }), fresh, '最高投入不能小于最小投入'],
  [answers({ partner_money_min: '0', partner_money_max: '0' }), fresh, undefined],
  [answers({ product: '' }), fresh, '主营产品地不能为空'],
  [answers({ my_role: undefined }), fresh, '我的角色不能为空'],
  [answers({ my_role: undefined, initial_period: '' }), { isNew: false, isInitial: false }, undefined],
  [answers({ initial_period: '' }), { isNew: false, isInitial: true }, '入驻时长不能为空'],
  [{ licenses: [], plan: plan(11) }, fresh, '行业相关资质不能为空'],
  [{ plan: plan('10.5') }, fresh, '文件大小不能超过10M'],
  [{ plan: plan(10) }, fresh, undefined],
])('what is wrong first with %j: %#', (change, occasion, mistake) =>
  expect(mistakeIn({ ...sound, ...change }, occasion)).toBe(mistake),
);

test('stored and new pictures are sent in the order shown, the industry in two parts', () => {
  const form = { ...sound, licenses: ['A', 'blob:b'], onepagers: ['blob:c', 'D', 'blob:e'] };
  // Maps each local address to its uploaded one; 'A' and 'D' are absent because they're already
  // stored.
  const uploaded = new Map([
    ['blob:b', 'B'],
    ['blob:c', 'C'],
    ['blob:e', 'E'],
  ]);
  // Only the listed fields are compared. Spaces and line breaks next to Chinese characters go,
  // while the one inside 'SaaS tools' stays.
  expect(requestBody(form, uploaded, undefined)).toMatchObject({
    licenses: ['A', 'B'],
    onepagers: ['C', 'D', 'E'],
    vertical: '餐饮',
    sub_vertical: '咖啡',
    start_year: 2023,
    highlights: '已有3家门店，用SaaS tools管理',
  });
});

test('the form of a published listing contains its data', () => {
  const listing = {
    title: '小店',
    vertical: '餐饮',
    start_year: 2020,
    partner_money_min: 0,
    licenses: ['A', ''],
    onepagers: ['B'],
    initial_period: '3个月',
  } as RecruitRecord;
  // Numbers become strings, and the amount 0 must survive as '0' instead of being taken for empty.
  // The empty licence address is dropped.
  expect(formOf(listing)).toEqual({
    answers: {
      title: '小店',
      vertical: '餐饮',
      start_year: '2020',
      partner_money_min: '0',
      initial_period: '3个月',
    },
    licenses: ['A'],
    onepagers: ['B'],
    plan: undefined,
  });
});
