/** @jest-environment node */
import * as home from '../../src/store/actions/homeActions';
import * as own from '../../src/store/actions/profileActions';
import { sample, startAs } from '../../test/service';
import { needsOf } from './needs';

const all = { paginate: { page: 1, per: 50 } };
const me = sample.member('lin-zhixia').id;

// The steps depend on their order. Interest from the second member leaves the need unseen, which
// blocks deletion with 422 until the owner has opened the list of interested members.
test('the owner of a need sees who showed interest, and deletes the need', async () => {
  const { send, other } = await startAs();
  const need = needsOf(sample).find(({ owner }) => owner.id === me)!.id;
  const answer = [{ title: '先介绍一下你自己', answer: '做过三年投资' }];
  const { data } = await other(own.registerUIJoinHireNeed({ jd_id: need, form_data: answer }));
  // The second member is now among the interested, so needRecord no longer lets them enquire.
  expect(data).toMatchObject({ can_enquire: false });
  await expect(send(own.deleteNeed(need))).rejects.toMatchObject({ status: 422 });
  await expect(other(own.fetchJoinHireList({ ...all, jd_id: need }))).rejects.toMatchObject({ status: 403 });
  // This read unlocks the deletion below. The rows it returns still carry is_new, so the mark
  // describes the state before the read.
  const rows = await send(own.fetchJoinHireList({ ...all, jd_id: need }));
  expect(rows.data![0]).toMatchObject({ name: '何景川', short_answer_one: '做过三年投资', is_new: true });
  await send(own.deleteNeed(need));
  await expect(other(home.fetchHomeNeed(need))).rejects.toMatchObject({ status: 404 });
});

// The partner case checks that question titles end up in the fields named by QUESTIONS, including
// a boolean answer. The takeover case checks the title, which an asset form takes from its own
// question.
test.each([
  {
    name: 'a partner',
    body: {
      asset_type: 'hiring',
      form_data: [
        { title: '想找什么角色', answer: '销售合伙人' },
        { title: '对他的要求', answer: '跑过工厂' },
        { title: '可以异地', answer: true },
      ],
    },
    need: { type: 'hiring', role: '销售合伙人', description: '跑过工厂', can_remote: true },
  },
  {
    name: 'a takeover',
    body: { asset_type: 'trade', form_data: [{ title: '想收购什么', answer: '一间面包房' }] },
    need: { type: 'trade', title: '一间面包房', asset_type: 'trade' },
  },
])('a form for $name becomes a need that all can find', async ({ body, need }) => {
  const { send, other } = await startAs();
  const { data } = await send(own.businessAssetUpload(body));
  expect(data).toMatchObject(need);
  // Searches as the other member, since the sender finding their own need wouldn't prove that
  // others can.
  const found = await other(home.fetchHomeNeeds({ ...all, select: need.type }));
  expect(found.data!.map(({ id }) => id)).toContain(data!.id);
});
