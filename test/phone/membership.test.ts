import { follow, open, press, see, startAs, startService } from './journey';

test('a payment leads out to its page and back to the receipt', async () => {
  const { world } = await startService();
  const me = await startAs('13800000001');
  open('BusTicket', { product_name: 'vip_month', vipPage: true });
  await press('增加');
  await press('立即支付');
  await follow('确认付款');
  await see('支付成功');
  await see('￥136');
  const { purchases } = outside.service(
    'membership/prices',
  ) as typeof import('../../service/membership/prices');
  expect(purchases(world)[0]).toMatchObject({ by: me, title: 'VIP会员 月卡 × 2', cost: 13_600 });
});
