import type { MembershipPage, ProductRecord, ProductsBody } from '../../src/store/records/payment';
import { content } from '../content';
import { memberById } from '../discovery/members';
import { LIMITS } from '../limits';
import { type Call, Refusal, type Routes, withBody } from '../route';
import { standing, topCard, topCardStatus } from '../standing';
import { topCardForm } from './forms';
import { type Product, products } from './offers';

const productRecord = ({
  product,
  title,
  price,
  hint,
  tip,
  button,
  unselectable,
}: Product): ProductRecord => ({
  product,
  title,
  price,
  hint,
  tip,
  button_text: button ?? `购买${title}`,
  unselectable,
});

const page = content.service.membership_page as Omit<MembershipPage, 'schema_version'>;

function centre({ query }: Call): ProductsBody {
  if (query.version === 'user_top_card') return { products: products.top_card.map(productRecord), data: {} };
  return {
    products: products.vip.map(productRecord),
    // The same texts for versions of the app that don't know `membership_page`.
    data: {
      sections: page.sections.map(({ title, rows }) => ({
        title,
        type: 'list',
        description: rows.map((row) => `${row.title}：${row.member}`),
      })),
    },
    membership_page: query.membership_schema ? { schema_version: 1, ...page } : undefined,
  };
}

function own(call: Call) {
  const me = call.member();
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
    const topped = once(() => {
      if (!paid.topCards) throw new Refusal(422, { info: '您当前已没有置顶卡，请先购买' });
      paid.topCards -= 1;
      const from = topCard(world, me)?.until ?? world.now();
      return { at: world.now(), until: new Date(from.getTime() + LIMITS.topCard.hours * 3_600_000) };
    });
    paid.topped = { ...topped, openContacts: body.direct_contact };
    return topCardStatus(world, me);
  }),
  'DELETE /users/:id/untop': (call) => {
    const me = own(call);
    standing(call.world, me).topped = undefined;
    return topCardStatus(call.world, me);
  },
};
