/*
 * Serves the products and texts of the membership page, and lets members put their own card on top
 * or take it down. `centre` answers with the top cards or with the memberships, whose texts go out
 * as `sections` and, on request, as a whole page too. The routes for top cards work on the
 * member's `standing`, which holds the number of cards left and the current `topped` period.
 */
import type { MembershipPage, ProductRecord, ProductsBody } from '../../src/store/records/payment';
import { content } from '../content';
import { memberById } from '../discovery/members';
import { LIMITS } from '../limits';
import { type Call, Refusal, type Routes, withBody } from '../route';
import { standing, topCard, topCardStatus, vipEnd } from '../standing';
import type { Member } from '../world';
import { topCardForm } from './forms';
import { offer, type Product, products } from './offers';

/** What the buttons do: "续费" if the member has a membership already. */
const verbFor = (me?: Member) => (me?.vip ? '续费' : '开通');

function productRecord(
  { world, me }: Call,
  { product, title, price, hint, tip, button }: Product,
): ProductRecord {
  // Without a member, or for an offer without `closedTo`, the product stays selectable.
  const had = Boolean(me && offer(world, product)?.closedTo?.(me));
  return {
    product,
    title,
    price,
    hint,
    tip,
    button_text: had ? '已购买过' : (button ?? verbFor(me) + title),
    unselectable: had,
  };
}

/** The page's texts. Who has a membership reads how long it lasts. */
function membershipPage({ world, me }: Call): MembershipPage {
  // Takes `renewal` out so that it isn't sent with the page; its texts replace others below if the
  // membership has an end date.
  const { renewal, plans, entries, ...page } = content.service.membership_page;
  const until = me?.vip ? vipEnd(world, me) : undefined;
  return {
    schema_version: 1,
    ...page,
    entries: until
      ? { ...entries, profile: { ...entries.profile, label: renewal.label.replace('{until}', until) } }
      : entries,
    plan_title: until ? renewal.plan_title : page.plan_title,
    plans: plans.map((plan) => ({
      ...plan,
      tip: products.vip.find(({ product }) => plan.products.includes(product))?.tip,
      button_label: verbFor(me) + plan.title,
    })),
  };
}

function centre(call: Call): ProductsBody {
  const { version, membership_schema } = call.query;
  const records = (family: Product[]) => family.map((one) => productRecord(call, one));
  if (version === 'user_top_card') return { products: records(products.top_card), data: {} };
  const page = membershipPage(call);
  return {
    products: records(products.vip),
    // The same texts for versions of the app that don't know `membership_page`.
    data: {
      sections: page.sections.map(({ title, rows }) => ({
        title,
        type: 'list',
        description: rows.map((row) => `${row.title}：${row.member}`),
      })),
    },
    membership_page: membership_schema ? page : undefined,
  };
}

function own(call: Call) {
  const me = call.member();
  // Compares the member objects themselves, so `memberById` and `member()` have to return the same
  // object for one member.
  if (memberById(call) !== me) throw new Refusal(403, { error: '只能置顶自己的名片' });
  return me;
}

export const membershipRoutes: Routes = {
  'GET /products/vip': centre,
  // A further top card extends the time and moves the member to the first place again.
  'PUT /users/:id/retop': withBody(topCardForm, (call) => {
    const { world, body, once } = call;
    const me = own(call);
    const paid = standing(world, me);
    // Spending the card and setting the new period belong together inside `once`. What follows
    // runs on every call, with the value that `once` returns.
    const topped = once(() => {
      if (!paid.topCards) throw new Refusal(422, { info: '您当前已没有置顶卡，请先购买' });
      paid.topCards -= 1;
      // A running period is extended from its end: one until 15:20, topped again at 15:00, lasts
      // until 16:20. Without one, the hour starts now.
      const from = topCard(world, me)?.until ?? world.now();
      return { at: world.now(), until: new Date(from.getTime() + LIMITS.topCard.hours * 3_600_000) };
    });
    paid.topped = { ...topped, openContacts: body.direct_contact };
    return topCardStatus(world, me);
  }),
  'DELETE /users/:id/untop': (call) => {
    const me = own(call);
    // The rest of the time is lost, as no card is given back.
    standing(call.world, me).topped = undefined;
    return topCardStatus(call.world, me);
  },
};
