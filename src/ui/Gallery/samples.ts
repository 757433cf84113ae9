/*
 * Supplies the fixed data that the gallery draws: picture addresses under the configured
 * `restApi`, and records for an ordinary member, one with overlong texts and one with hardly any
 * fields. `longMember` is spread from `member`, so a field added there appears in both unless it
 * is overridden.
 */
import { settings } from '../../settings';
import type { MyIdeaRecord } from '../../store/records/idea';
import type { UserRecord } from '../../store/records/member';

export const picture = (path: string) => `${settings.restApi}/pictures/${path}.png`;
/**
 * Pads the number to two digits, so `face(1)` ends in `/pictures/faces/01.png`, while 12 stays
 * `12`.
 */
export const face = (number: number) => picture(`faces/${String(number).padStart(2, '0')}`);
export const long =
  '在云南做了六年精品咖啡种植，有稳定货源，想找懂线上渠道的伙伴，一起把这杯咖啡送到更多人手里。';
export const nothing = () => {};

export const member: UserRecord = {
  id: 1,
  number: 101,
  name: '林知夏',
  avatar: face(1),
  is_vip: true,
  zhima_verified: true,
  verified: true,
  status_role: '青禾智造 · 联合创始人',
  last_accessed_at: '刚刚活跃',
  bio: '做过两款百万用户的工具产品，现在用大模型帮中小工厂排产，已有 3 家试点客户。',
  skills: ['产品设计', '用户增长', '智能制造'].map((name, id) => ({ id, name })),
  seeking: '正在找：懂制造业销售的合伙人',
};
/**
 * The spread has to come first, or it would undo the overrides. `number` isn't overridden, so it
 * stays 101 although the `id` is 2.
 */
export const longMember: UserRecord = {
  ...member,
  id: 2,
  name: '欧阳司马上官诸葛慕容',
  avatar: face(4),
  verified_investor: true,
  status_role: '云杉资本（上海）股权投资管理有限公司 · 投资副总裁',
  bio: long.repeat(4),
  skills: ['天使投资', '农业科技', '消费', '连锁餐饮与新零售', '供应链', '出海', '品牌'].map((name, id) => ({
    id,
    name,
  })),
  seeking: long,
};
export const bareMember = { id: 3, number: 103, name: '高远', avatar: '' };

export const idea: MyIdeaRecord = {
  id: 1,
  title: '排产助手：让小厂也能智能排产',
  cover: picture('covers/factory'),
  city: '苏州',
  investment: '100万',
  team_members: '4人',
  vertical: '智能制造',
  sub_vertical: '工业软件',
  total_comments: 12,
  bp: true,
  last_accessed_at: '3天前',
  status: 'accepted',
  status_formatted: '审核通过',
  retoppable: true,
};
export const promotion = {
  id: 5,
  avatar: picture('covers/factory'),
  title: '让小厂也能智能排产',
  vertical: '智能制造',
  sub_vertical: '工业软件',
  partner_model: '全职合伙',
  partner_geo: '苏州',
  total_views: 1286,
  total_applys: 37,
  highlights: '已签 3 家试点工厂，想找一位负责华东销售的合伙人。',
};
