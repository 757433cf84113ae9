/*
 * Updates the signed-in member's own record from the profile form, marks that sign-up step as
 * done, and returns the new record with any flagged text.
 */
import type { BaseInfoAnswer, BaseInfoBody } from '../src/store/records/profile';
import { memberRecord } from './members';
import { Refusal, type Routes } from './route';
import { gate } from './show';

/** How members introduce themselves, at the sign-up and later. */
export const baseInfoRoutes: Routes = {
  'PUT /users/:id': (call): BaseInfoAnswer => {
    const me = call.member();
    if (call.params.id !== String(me.id)) throw new Refusal(403, { error: '只能修改自己的资料' });
    const { user, profile } = call.body as BaseInfoBody;
    const { industry, gender, ...texts } = profile;
    // `A B` gives trade `A` and branch `B`; `A` alone empties the branch. Without an industry,
    // both keep their old values.
    const [trade = '', branch = ''] = industry?.split(' ') ?? [me.industry, me.sub_industry];
    Object.assign(me, user, texts, {
      industry: trade,
      sub_industry: branch,
      gender: gender === undefined ? me.gender : gender ? 'female' : 'male',
    });
    me.steps.profile = true;
    return { data: memberRecord(call, me), flaggedText: gate(call).flaggedText };
  },
};
