import type { Page } from '@playwright/test';
import { purchases } from '../service/membership/prices';
import { standing } from '../service/standing';
import { expect, open, test } from './journey';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const outside = (page: Page) => page.frameLocator('iframe');

test('two units with a coupon cost the same on the checkout, the payment page and the receipt', async ({
  page,
  service: { world },
}) => {
  const me = world.member('lin-zhixia');
  await open(page, me.phone, 'BusTicket', { product_name: 'vip_month', vipPage: true });

  await button(page, '增加').click();
  await page.getByText('可选优惠券').click();
  await page.getByRole('textbox', { name: '兑换码' }).fill('kaimen5');
  await button(page, '兑换').click();
  await page.getByText('开门红').click();
  await expect(page.getByText('-￥5')).toBeVisible();
  await expect(page.getByText('￥131')).toBeVisible();

  await button(page, '立即支付').click();
  await expect(outside(page).getByText('￥131')).toBeVisible();
  await outside(page).getByText('确认付款').click();
  await expect(page.getByText('支付成功')).toBeVisible();
  await expect(page.getByText('￥131')).toBeVisible();
  expect(purchases(world)[0]).toMatchObject({ by: me, title: 'VIP会员 月卡 × 2', cost: 13_100 });
});

test('a payment whose result was lost with the connection is found again and delivered once', async ({
  page,
  service: { world, faults },
}) => {
  const me = world.member('chen-muye');
  const orders: string[] = [];
  page.on('request', (request) => {
    if (request.method() === 'POST' && request.url().endsWith('/micro/payments')) orders.push(request.url());
  });
  await open(page, me.phone, 'BusTicket', { product_name: 'top_card_5', vipPage: true });

  const reconnect = faults.add({ on: /GET \/micro\/payments\/KM/, drop: true });
  await button(page, '立即支付').click();
  await outside(page).getByText('确认付款').click();
  await expect(page.getByText(/^请检查当前的网络连接/)).toBeVisible();
  await expect(button(page, '立即支付')).toBeEnabled();

  reconnect();
  await button(page, '立即支付').click();
  await expect(page.getByText('支付成功')).toBeVisible();
  await expect(page.getByText('￥78')).toBeVisible();
  expect(orders).toHaveLength(1);
  expect(standing(world, me).topCards).toBe(5);
});
