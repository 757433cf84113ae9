import type { RouteName } from '../src/shell/navigation';
import type { MemberRecord } from '../src/store/records/member';

/**
 * Parameters for opening any page. One record serves most pages, because a parameter means the same everywhere.
 * `own` lists the exceptions.
 */
const common: Record<string, unknown> = {
  userId: 1002,
  friendId: 1002,
  contactId: 'kinmora660002',
  receiverInfo: {},
  ideaId: 20001,
  itemId: 20001,
  recruitId: 50001,
  eventId: 30001,
  groupId: 35001,
  momentId: 40001,
  sourceId: 63001,
  jdId: 70001,
  id: 70001,
  missionId: 92001,
  busId: 94001,
  product_name: 'vip_month',
  uri: 'https://elsewhere.example',
  title: '标题',
  theme: 'hardware',
  item: { question: '问题', answer: '回答' },
  reports: ['不实信息'],
  adaptor: { title: '访客' },
  speedVerify: { image: '', price: 1, credit: 1 },
  zhimaParam: {},
  videoDic: {},
  placeholderText: '',
};
const own: Partial<Record<RouteName, object>> = {
  EditSocial: { type: 'wechat' },
  VerificationRole: { mode: 'role', type: 'founder' },
  VerificationStatus: { mode: 'role', type: 'founder' },
  AddTag: { mode: 'current' },
  ChooseTag: { mode: 'current' },
  SelectComposeType: { type: 'idea' },
  FunderList: { groupId: 61001 },
  HomeRegisterList: { jdId: 70017 },
  IdeaRegisterList: { jdId: 70017 },
};

/** `baseInfo` is the member's record as the service has sent it, which the editor of the profile needs. */
export const paramsFor = (name: RouteName, baseInfo?: MemberRecord) => ({
  ...common,
  ...(name === 'EditBaseInfo' && { baseInfo }),
  ...own[name],
});
