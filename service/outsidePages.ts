/*
 * Registers GET routes in two pairs: one route shows a page with a choice, the other carries the
 * choice out and redirects. For a payment, the number finds the order, settle handles it, and
 * order.paid then decides where the browser goes. For an identity check, the chosen result is
 * written to the state of the check kept in the world, and the browser goes to the address stored
 * with it.
 */
import type { FastifyReply } from 'fastify';
import { orderByNumber, settle, whyClosed } from './membership/payments';
import { htmlPage } from './pages';
import { quickChecks } from './profile/verification';
import { orNotFound } from './route';
import type { Service } from './server';

const RETURN = '/pages/return';

const html = (reply: FastifyReply, page: string) => reply.type('text/html; charset=utf-8').send(page);

/** Stand-ins for the pages of the payment service and of the identity check. Both lead back to the app. */
export function outsidePages({ http, world }: Service) {
  http.get<{ Params: { number: string } }>('/pages/pay/:number', ({ params }, reply) => {
    const order = orderByNumber(world, params.number);
    const closed = whyClosed(world, order);
    // Comes before the pay button is built, so a paid or expired order shows its reason and only a
    // way back.
    if (closed) {
      const [title, end] = order.paid ? ['订单已付款', '不会再扣款'] : ['订单已失效', '不会扣款'];
      const words = `<p>${closed}，${end}。</p><a class="main" href="${RETURN}">返回 Kinmora</a>`;
      return html(reply, htmlPage(title, words, 'middle'));
    }
    const { number, offer, quantity, cost } = order;
    // The cost is in hundredths of a yuan: 11600 is shown as ￥116.
    return html(
      reply,
      htmlPage(
        quantity > 1 ? `${offer.title} × ${quantity}` : offer.title,
        `<p class="amount">￥${cost / 100}</p><p>这里是本地服务，不会真的扣款。</p>
        <a class="main" href="/pages/pay/${number}/done">确认付款</a><a href="${RETURN}">暂时不付</a>`,
        'middle',
      ),
    );
  });
  http.get<{ Params: { number: string } }>('/pages/pay/:number/done', ({ params }, reply) => {
    const order = orderByNumber(world, params.number);
    // Payment may be refused here, so order.paid has to be read after this call.
    settle(world, order);
    // The order's page says why an order can't be paid any more.
    return reply.redirect(order.paid ? RETURN : `/pages/pay/${order.number}`);
  });

  const checkByNumber = (number: string) => orNotFound(quickChecks(world).get(number), '认证');
  http.get<{ Params: { number: string } }>('/pages/certify/:number', ({ params }, reply) => {
    checkByNumber(params.number);
    return html(
      reply,
      htmlPage(
        '身份核验',
        `<p>这里是本地服务，不会核对真实的身份信息。</p>
        <a class="main" href="/pages/certify/${params.number}/passed">信息一致，通过认证</a>
        <a href="/pages/certify/${params.number}/failed">信息不一致</a><a href="${RETURN}">暂时不做</a>`,
        'middle',
      ),
    );
  });
  http.get<{ Params: { number: string; result: string } }>(
    '/pages/certify/:number/:result',
    ({ params }, reply) => {
      const check = checkByNumber(params.number);
      // Any result other than passed counts as failed.
      check.state = params.result === 'passed' ? 'passed' : 'failed';
      return reply.redirect(check.returnTo);
    },
  );
}
