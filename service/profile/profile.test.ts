/** @jest-environment node */
import * as home from '../../src/store/actions/homeActions';
import * as own from '../../src/store/actions/profileActions';
import { sample, startAs } from '../../test/service';
import { experiences } from './experiences';

/**
 * One page has room for all 17 visitors of the VIP member, so the lengths below show the limit on
 * visitors and not the paging.
 */
const all = { paginate: { page: 1, per: 50 } };
const me = sample.member('lin-zhixia').id;

test('others see a changed introduction, the chosen role and the public accounts', async () => {
  const { send, other } = await startAs();
  // The profile below chooses this job by the id that the service returns, so the job has to be
  // created first.
  const created = await send(
    own.createWorkExp({ company: '夜校', title: '讲师', start_year: 2025, end_year: 0, responsibility: '' }),
  );
  const profile = {
    bio: '周末教人算账',
    industry: '教育 职业教育',
    professional_experience_id: created.data!.id,
  };
  // The member reads back the industry with both parts, whereas others see only the first, 教育,
  // further down.
  const saved = await send(own.updateUserBase({ user: { name: '林老师' }, profile }, me));
  expect(saved).toMatchObject({ data: { name: '林老师', industry: '教育 职业教育' }, flaggedText: '' });
  await send(own.editSocialPage({ wechat: { value: 'km_open', level: 'to_all' } }));

  // The same member has the badge in the test with the education entry. Here the chosen role is a
  // new, unverified job, so the badge is gone.
  const { data } = await other(home.fetchUserDetail(me));
  expect(data).toMatchObject({
    name: '林老师',
    bio: '周末教人算账',
    industry: '教育',
    status_role: '夜校 · 讲师',
    verified: false,
    social_network: { wechat: { value: 'km_open' } },
  });
});

test('an introduction with a phone number is flagged until it is changed', async () => {
  const { send } = await startAs();
  const save = (bio: string) => send(own.updateUserBase({ user: { name: '林知夏' }, profile: { bio } }, me));
  // A flagged save still succeeds. The warning also reaches other answers, here the alert of the
  // member list.
  expect((await save('找我：13800000001')).flaggedText).toBeTruthy();
  expect((await send(home.fetchUserList(1))).alert).toBeDefined();
  expect((await save('找一位懂销售的人')).flaggedText).toBe('');
});

test('other members can’t see the documents of a verification', async () => {
  const { send, other, reviewed } = await startAs();
  const { data: roles } = await send(own.fetchRoleList());
  // The entry must be unverified at first, because the test follows it from pending to approved.
  const unverified = roles!.find(({ verified }) => !verified)!;
  await send(
    own.uploadExpVerification({
      experienceable_id: unverified.id,
      experienceable_type: 'ProfessionalExperience',
      business_card: 'http://a/card.png',
    }),
  );
  // Fetches the list anew at each call, since an earlier answer would not show the later decision.
  const state = async () =>
    (await send(own.fetchRoleList())).data!.find(({ id }) => id === unverified.id)!.verification;
  expect(await state()).toMatchObject({ status: 'pending', url: 'http://a/card.png' });
  reviewed();
  expect(await state()).toMatchObject({ status: 'approved' });
  // Searching the whole answer as text finds the photo at whatever depth it might appear.
  expect(JSON.stringify(await other(home.fetchUserDetail(me)))).not.toContain('card.png');
});

test('the badge of a verified job stays while another one is being verified, and after a refusal', async () => {
  const { world, send, other, reviewed } = await startAs();
  const mark = async () => (await other(home.fetchUserDetail(me))).data!.verified;
  const [education] = experiences(world, world.member('lin-zhixia')).education;
  // The word reject in the photo's name makes the review refuse it. The entry is not the current
  // job, whose own verification still stands, so the badge is left alone both while pending and
  // after the refusal.
  await send(
    own.uploadExpVerification({
      experienceable_id: education!.id,
      experienceable_type: 'EducationalExperience',
      business_card: 'http://a/reject.png',
    }),
  );
  expect(await mark()).toBe(true);
  reviewed();
  expect(await mark()).toBe(true);
});

// The first number has 17 digits and a final digit, as isIdentityNumber demands; the second has
// only five.
test.each([
  { number: '110101199001011234', status: 'approved' },
  { number: '12345', status: 'rejected' },
])('an identity card with the number $number is $status', async ({ number, status }) => {
  const { send, reviewed } = await startAs('chen-muye');
  const state = async () => (await send(own.fetchVerificationList())).data!;
  expect(await state()).toMatchObject({ locked: true });
  // A number of a wrong form is taken in as well. It is judged in the review, so both cases are
  // pending first.
  await send(own.uploadNameVerification({ cert_name: '陈牧野', cert_no: number, image: 'http://a/1.png' }));
  expect(await state()).toMatchObject({ user_id_verification_data: { status: 'pending' } });
  reviewed();
  expect(await state()).toMatchObject({
    locked: status === 'rejected',
    user_id_verification_data: { status },
  });
});

test('passing the quick check on its page uses it up', async () => {
  const { send, visit } = await startAs('su-he');
  const check = () =>
    send(
      own.fetchZhimaVerification({
        cert_name: '苏禾',
        cert_no: '110101199001011234',
        return_url: 'http://a/pages/return',
        cert_type: 'IDENTITY_CARD',
        use_credit: true,
      }),
    );
  const { biz_no, certify_url } = (await check()).data!;
  // The check is still open here. Asking for the result before the visit to the page must be
  // refused without using the check up.
  await expect(send(own.fetchZhimaVerificationCheck({ biz_no }))).rejects.toMatchObject({ status: 422 });
  expect((await visit(`${certify_url}/passed`)).headers.location).toBe('http://a/pages/return');
  await send(own.fetchZhimaVerificationCheck({ biz_no }));
  expect((await send(own.fetchProfileData())).data!.user.zhima_verified).toBe(true);
  // The approved name is tested before the credit, so the message speaks of the verification and
  // not of a purchase.
  await expect(check()).rejects.toMatchObject({ body: { info: '你已经通过实名认证了' } });
  expect((await send(own.fetchVerificationList())).data!.speed_verify!.credit).toBe(0);
});

test('only members with VIP see more than their latest visitors', async () => {
  // A VIP gets no action, while the other member gets three rows and a redirect to the purchase.
  const vip = await (await startAs()).send(own.fetchVisitorList(all));
  expect([vip.data!.length, vip.action]).toEqual([17, undefined]);
  const free = await (await startAs('he-jingchuan')).send(own.fetchVisitorList(all));
  expect(free).toMatchObject({ data: { length: 3 }, action: { redirect: { check_vip_purchase: true } } });
});
