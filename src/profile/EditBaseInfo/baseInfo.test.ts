/*
 * Checks which message a wrong field gets and how a member becomes a request body, with cases
 * derived from one shared valid member.
 */
import type { MemberRecord } from '../../store/records/member';
import { mistakeIn, requestBody } from './baseInfo';

const member: MemberRecord = {
  id: 7,
  number: 660007,
  name: '高 远',
  avatar: 'https://face',
  bio: ' 写过支付 ',
  location: '浙江 杭州',
  industry: '企业服务 支付',
  experience: '未透露经验',
  gender: 0,
};

// The second row has two wrong fields, and the name's message wins because mistakeIn checks the
// name first.
test.each<[Partial<MemberRecord>, string | undefined]>([
  [{}, undefined],
  [{ name: '高.远', bio: '' }, '姓名应为2~15中英字符'],
  [{ bio: ' \n' }, '一句话介绍不能为空'],
  [{ bio: '长'.repeat(51) }, '一句话介绍不能超过50字符'],
  [{ experience: '' }, '行业经验不能为空'],
])('%j is answered by "%s"', (change, mistake) => expect(mistakeIn({ ...member, ...change })).toBe(mistake));

test('province and city are sent separately, and empty fields are left out', () => {
  expect(requestBody(member, 45001)).toEqual({
    user: { avatar: 'https://face', name: '高 远' },
    profile: {
      province: '浙江',
      city: '杭州',
      industry: '企业服务 支付',
      bio: '写过支付',
      experience: '未透露经验',
      gender: 0,
      professional_experience_id: 45001,
    },
  });
  // JSON drops undefined keys, a difference that toEqual ignores, so the round trip shows that
  // city and the work's id are really absent for 上海.
  const { profile } = JSON.parse(JSON.stringify(requestBody({ ...member, location: '上海' })));
  expect(profile).toMatchObject({ province: '上海' });
  expect(Object.keys(profile)).toEqual(['province', 'industry', 'bio', 'experience', 'gender']);
  expect(requestBody({ ...member, location: '' }).profile.province).toBeUndefined();
});
