/*
 * Runs limitPrompt for each role in the table and compares the title and button, joined by a
 * space, and the route with the row. The last row covers a viewer without a role, who gets no
 * route.
 */
import type { ViewerRole } from '../../store/records/member';
import { limitPrompt } from './limitPrompt';

test.each<[ViewerRole | undefined, 'contact' | 'friends', string, string | undefined]>([
  ['user', 'contact', '今日极速联系次数已达上限 去认证', 'VerificationList'],
  ['verified', 'friends', '今日添加好友次数已达上限 查看会员权益', 'Elite'],
  ['trial', 'contact', '今日极速联系次数已达上限 查看会员权益', 'Elite'],
  ['vip', 'friends', '今日添加好友次数已达上限 知道了', undefined],
  ['rejected', 'contact', '账号当前受限 知道了', undefined],
  [undefined, 'friends', '今日添加好友次数已达上限 知道了', undefined],
])('a member with the role %s who is out of %s', (role, kind, words, leadsTo) => {
  const { title, buttonTitle, route } = limitPrompt(role, kind);
  expect([`${title} ${buttonTitle}`, route]).toEqual([words, leadsTo]);
});
