import type { SocialNetwork } from '../../src/store/records/member';
import type { BaseInfoAnswer, BaseInfoBody } from '../../src/store/records/profile';
import type { ResponseBody } from '../../src/store/request';
import { memberRecord, SOCIAL_KINDS, socialNetwork } from '../discovery/members';
import { type Call, Refusal, type Routes, withBody } from '../route';
import { gate } from '../show';
import type { Member } from '../world';
import { showRole } from './career';
import { experiences } from './experiences';
import { accountsForm, baseInfoForm } from './forms';

/**
 * The introduction must not contain contacts. They belong to the member's accounts, for which the member
 * decides who sees them.
 */
const holdsContacts = (text: string) => /\d{7}|微信|vx|wechat/i.test(text);

function flag(me: Member) {
  me.flags = me.flags.filter((name) => name !== 'flagged');
  if (holdsContacts(me.bio)) me.flags.push('flagged');
}

function editBase(call: Call<BaseInfoBody>): BaseInfoAnswer {
  const me = call.member();
  if (call.params.id !== String(me.id)) throw new Refusal(403, { error: '只能修改自己的资料' });
  const { avatar = me.avatar, name, ...others } = { ...call.body.user, ...call.body.profile };
  const {
    province = me.province,
    city = me.city,
    bio = me.bio,
    experience = me.experience,
    ...rest
  } = others;
  const { industry, gender, professional_experience_id: shown, ...forgotten } = rest;
  // The compiler reports any field of the form that isn't listed above.
  forgotten satisfies Record<string, never>;
  Object.assign(me, { avatar, name, province, city, bio, experience });
  if (industry) [me.industry = '', me.sub_industry = ''] = industry.split(' ');
  if (gender !== undefined) me.gender = gender ? 'female' : 'male';
  const { work } = experiences(call.world, me);
  // The chosen work may have been deleted meanwhile.
  if (work.some(({ id }) => id === shown)) {
    for (const one of work) one.is_current = one.id === shown;
    showRole(me, work);
  }
  flag(me);
  me.steps.profile = true;
  return { data: memberRecord(call, me), flaggedText: gate(call).flaggedText ?? '' };
}

/** Changes those of the member's accounts elsewhere that the request contains. */
function editAccounts(call: Call<SocialNetwork>): ResponseBody<SocialNetwork> {
  const me = call.member();
  for (const kind of SOCIAL_KINDS) {
    const account = call.body[kind];
    if (account) me.contacts[kind] = { value: account.value?.trim() ?? '', level: account.level };
  }
  return { data: socialNetwork(call, me) };
}

/** Routes for the basic data of a profile, used by the sign-up and the profile's editor. */
export const baseInfoRoutes: Routes = {
  'PUT /users/:id': withBody(baseInfoForm, editBase),
  'PUT /users/fill_social_network': withBody(accountsForm, editAccounts),
};
