/*
 * Answers requests about a member's contact details, reminders, removal, upgrades and help. The
 * phone number and the linked services are read from the member itself, while the e-mail address,
 * following and the wish to leave sit in a separate table keyed by the member. The routes go
 * through accountState to change that table, and accountOf joins both sources into the fields of a
 * profile, so a change shows the next time a profile is built.
 */
import { isVersionAtLeast } from '../../src/shell/commonUtils/versions';
import type {
  HelpCategory,
  HelpQuestion,
  ProfileRecord,
  ReminderSettings,
  UpgradeNotice,
} from '../../src/store/records/profile';
import { content } from '../content';
import { handIn } from '../reviews';
import { Refusal, type Routes, withBody } from '../route';
import { getOrMake, type Member, type World } from '../world';
import { emailForm, phoneForm } from './forms';
import { checkCode } from './signIn';

interface Account {
  /** Whether the member follows Kinmora's WeChat service account, which sends reminders. */
  follows: boolean;
  /**
   * Absent until the member enters an address. A new address replaces the whole object.
   */
  email?: { address: string; confirmed: boolean };
  /** Whether the member has asked to delete the account. */
  leaving: boolean;
}

const accounts = () => new Map<Member, Account>();

/**
 * The entry is made at first use, so `follows` starts from whether WeChat is linked at that
 * moment. Linking WeChat later doesn't turn it on.
 */
const accountState = (world: World, member: Member): Account =>
  getOrMake(world.table(accounts), member, () => ({
    follows: Boolean(member.linked.wechat),
    leaving: false,
  }));

type AccountFields = Pick<
  ProfileRecord,
  | 'phone'
  | 'email'
  | 'email_status'
  | 'email_status_formatted'
  | 'has_wechat'
  | 'has_service_account'
  | 'pending_removal_request'
>;

/**
 * The missing address has to be ruled out first, because without one there is no `confirmed` to
 * read.
 */
function emailStatus(email: Account['email']) {
  if (!email) return { email_status: 'empty', email_status_formatted: '未绑定' };
  if (!email.confirmed) return { email_status: 'pending', email_status_formatted: '待确认' };
  return { email_status: 'confirmed', email_status_formatted: '已绑定' };
}

export function accountOf(world: World, member: Member): AccountFields {
  const { email, follows, leaving } = accountState(world, member);
  return {
    phone: member.phone,
    email: email?.address ?? '',
    ...emailStatus(email),
    has_wechat: Boolean(member.linked.wechat),
    has_service_account: follows,
    pending_removal_request: leaving,
  };
}

/** `page` is the name of a page of the service with more about the question. */
const help = content.service.help as {
  category: string;
  list: (HelpQuestion & { page?: string })[];
}[];

export const accountRoutes: Routes = {
  'POST /micro/users/bind_phone': withBody(phoneForm, ({ world, member, body }) => {
    const me = member();
    const phone = checkCode(body.phone, body.identifying_code);
    // The member's own number is let through, so binding the same phone again is no conflict.
    if (world.members.some((other) => other !== me && other.phone === phone)) {
      throw new Refusal(422, { error: '这个手机号已经绑定了其他账号' });
    }
    me.phone = phone;
    return { data: { phone, token: { auth_token: world.signIn(me) } } };
  }),
  'POST /micro/users/bind_email': withBody(emailForm, ({ world, member, body }) => {
    const email = { address: body.email.trim(), confirmed: false };
    // Asks for one @ and a dot in the part after it, with text on both sides of the dot. No spaces
    // are allowed, which is why the address is trimmed first.
    if (!/^[^\s@]+@[^\s@]+\.[^\s@.]+$/.test(email.address))
      throw new Refusal(422, { error: '邮箱格式不正确' });
    const state = accountState(world, member());
    state.email = email;
    // The local service sends no mail, so the address is confirmed by itself after a while.
    handIn(world, state, () => {
      // Changes the object made by this request. If the member has entered another address by
      // then, that one is a different object and stays pending until its own turn.
      email.confirmed = true;
    });
    return { message: '确认邮件已发送，请到邮箱里点一下链接' };
  }),
  'POST /users/request_removal': ({ world, member }) => {
    accountState(world, member()).leaving = true;
    return { info: '注销申请已提交，资料会在三十天内删除' };
  },
  'GET /alert_preferences/current_status': ({ world, member }): { data: ReminderSettings } => {
    const me = member();
    // Three cases: a follower needs no redirect, a member with WeChat linked is sent to follow the
    // account, and one without it has to link WeChat first.
    const reminder = accountState(world, me).follows
      ? { text: '已开启' }
      : me.linked.wechat
        ? { text: '去关注', redirect: { check_wechat_account_bind: true } }
        : { text: '去关联微信', redirect: { check_social_bind: true } };
    return { data: { wechat_notification: reminder } };
  },
  'GET /users/app_should_upgrade': ({ query, url }): { data: UpgradeNotice } => {
    const { version, text } = content.service.prompts.upgrade;
    // Without a version in the query, the required version is compared with itself, so no upgrade
    // is asked for.
    const current = String(query.current_version ?? version);
    return {
      data: { need_upgrade: !isVersionAtLeast(current, version), description: text, download_url: url('/') },
    };
  },
  'GET /faqs': ({ url }): { data: HelpCategory[] } => ({
    data: help.map(({ category, list }) => ({
      category,
      list: list.map(({ page, ...question }) => ({
        ...question,
        more_url: page && url(`/pages/${page}`),
      })),
    })),
  }),
  'POST /logger/error': ({ query }) => {
    // Keeps at most 500 characters. Quoting as JSON turns line breaks into \n, so a report stays
    // on one line.
    console.info(`The app reports ${JSON.stringify(String(query.data).slice(0, 500))}`);
  },
};
