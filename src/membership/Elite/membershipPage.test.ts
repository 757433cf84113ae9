/*
 * Tests the helpers that read a configured membership page: entries, benefits, collapsed rows, and
 * the pairing of plans with products. The page is built from the service's own content, so
 * changing a title or a plan there can make these tests fail.
 */
import { content } from '../../../service/content';
import type { MembershipPage, ProductRecord } from '../../store/records/payment';
import { benefitOf, entryOf, offersOf, planOf, previewRows, startsOpen } from './membershipPage';

const page = { schema_version: 1, ...content.service.membership_page } as unknown as MembershipPage;
const product = (name: string) => ({ product: name }) as ProductRecord;

// 'toString' is a name that plain objects inherit, so a simple lookup would find a function
// instead of falling back to the general entry.
test.each([
  ['contact', '极速联系'],
  ['quota', '助理额度'],
  ['profile', undefined],
  ['a word of a later server', undefined],
  ['toString', undefined],
])('the entry "%s" is about the benefit %s', (name, title) => {
  const entry = entryOf(page, name);
  expect(entry?.label).toEqual(expect.any(String));
  expect(benefitOf(page, entry?.benefit)?.title).toBe(title);
});

// Zero, fractions and strings fall back to 3 rows, and only a real false opens the section: 0 does
// not.
test.each([
  [undefined, 3, false],
  [{ preview_rows: 5, default_collapsed: false }, 5, true],
  [{ preview_rows: 0, default_collapsed: true }, 3, false],
  [{ preview_rows: 2.5 }, 3, false],
  [{ preview_rows: '4' as unknown as number, default_collapsed: 0 as unknown as boolean }, 3, false],
])('with %j a section shows %s rows at first (all of them: %s)', (collapse, rows, open) => {
  const given = { ...page, collapse };
  expect([previewRows(given), startsOpen(given)]).toEqual([rows, open]);
});

test('only plans with an available product are offered; products without a plan belong to none', () => {
  // The year comes first here but second in the result, because the plans set the order.
  const shown = offersOf(page, [product('vip_year'), product('vip_month')]);
  expect(shown.map(({ plan, product }) => `${plan.title} ${product.product}`)).toEqual([
    '月卡 vip_month',
    '年卡 vip_year',
  ]);
  expect(planOf(page, product('vip_week'))).toBeUndefined();
  expect(planOf(page, undefined)).toBeUndefined();
});
