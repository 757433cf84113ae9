/*
 * Plays two paid journeys through the app's screens, each after starting the service and signing
 * on a member. Both leave for a payment page, confirm there, and then compare what the screen
 * shows with what is stored. The steps must keep their order, since each one acts on the state
 * that the last has left.
 */
import { follow, gone, open, press, see, startAs, startService, type } from './journey';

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
  // One press on 增加 raises the quantity to 2. The receipt's ￥136 is stored in hundredths, as
  // 13,600.
  expect(purchases(world)[0]).toMatchObject({ by: me, title: 'VIP会员 月卡 × 2', cost: 13_600 });
});

test('a credit check returns by the address of the app', async () => {
  await startService();
  const me = await startAs('13800000003');
  // Guards the last check: the approval must come from this journey.
  expect(me.verified.realname).not.toBe('approved');
  const speedVerify = { credit: 0, price: 9.9, image: '', product_name: 'speed_verify' };
  open('VerificationName', { speedVerify });
  await type('真实姓名', '陈牧野');
  await type('身份证号', '110101199003078888');
  await press(/^极速认证/);
  await press('知道了');
  await press('立即支付');
  await follow('确认付款');
  await follow('信息一致，通过认证');
  await gone('真实姓名');
  expect(me.verified.realname).toBe('approved');
  expect(phone.device.opened).toEqual(['kinmora://return']);
});
