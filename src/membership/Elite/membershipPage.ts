import type { MembershipPage, MembershipPlan, ProductRecord } from '../../store/records/payment';
import { listOf } from '../../store/request';

/** Returns the texts for what the member wanted to do before coming here, or the general ones. */
export const entryOf = ({ entries }: MembershipPage, name: string) =>
  Object.hasOwn(entries, name) ? entries[name] : entries.profile;

/** Returns the benefit with this id. */
export const benefitOf = ({ sections }: MembershipPage, id?: string) =>
  listOf(sections)
    .flatMap(({ rows }) => listOf(rows))
    .find((row) => row.id === id);

/** Returns how many rows a collapsed section shows. */
export function previewRows({ collapse }: MembershipPage): number {
  const rows = collapse?.preview_rows;
  return Number.isInteger(rows) && Number(rows) > 0 ? Number(rows) : 3;
}

export const startsOpen = ({ collapse }: MembershipPage) => collapse?.default_collapsed === false;

/** Returns the plan that a product belongs to. */
export const planOf = ({ plans }: MembershipPage, product?: ProductRecord): MembershipPlan | undefined =>
  product && plans.find(({ products }) => listOf(products).includes(product.product));

/** Returns the plans that can be bought now, each with its product. */
export const offersOf = ({ plans }: MembershipPage, products: readonly ProductRecord[]) =>
  plans.flatMap((plan) => {
    const product = products.find((one) => listOf(plan.products).includes(one.product));
    return product ? [{ plan, product }] : [];
  });
