/*
 * Signs members up and in by phone, WeChat or Apple, and keeps track of the first steps they have
 * finished. Routes that sign someone in end in signIn, which adds a token, while linking or
 * skipping answers with the step that openStep finds next. They share the list of members, in
 * which a phone number or a linked identity is meant to lead to one member, so routes look for
 * another owner before they store one.
 */
import type { NextStep, OnboardingFlags, SignInRecord, SignUpBody } from '../../src/store/records/signIn';
import { content } from '../content';
import { type Call, orNotFound, Refusal, type Routes, withBody } from '../route';
import { link, picture } from '../show';
import type { Member, World } from '../world';
import { appleForm, signInForm, signUpForm, wechatForm } from './forms';

/**
 * Returns the error instead of throwing it. With `throw` at the place of use, TypeScript knows
 * that the code after it runs only if the check has passed.
 */
const refuse = (error: string) => new Refusal(422, { error });

/** Checks the code of an SMS, which is always the last four digits of the phone number. */
export function checkCode(phone: string, code: string): string {
  // Eleven digits beginning with 1. This comes first, so the slice below has four digits to
  // compare: 13912345678 needs the code 5678.
  if (!/^1\d{10}$/.test(phone)) throw refuse('手机号码格式不正确');
  if (code !== phone.slice(-4)) throw refuse('验证码不正确');
  return phone;
}

/**
 * Members created through WeChat or Apple have an empty phone number. The first test keeps an
 * empty number in a request from matching one of them.
 */
const byPhone = (world: World, phone: string) =>
  world.members.find((member) => member.phone && member.phone === phone);

function signIn({ world }: Call, member: Member): SignInRecord {
  return { id: member.id, number: member.number, token: { auth_token: world.signIn(member) } };
}

/**
 * The order decides which step a member is sent to next.
 */
const STEPS = ['phone', 'wechat_linkedin', 'profile', 'skills', 'required_skills'] as const;

/**
 * A missing key counts as unfinished. With `phone` and `wechat_linkedin` done it returns
 * 'profile', even if `skills` is done already, and with all five done it returns undefined.
 */
const openStep = (steps: OnboardingFlags) => STEPS.find((step) => !steps[step]);

const next = (member: Member): { data: NextStep } => ({
  data: { onboarding_status: openStep(member.steps) },
});

type Service = keyof Member['linked'];

/** Signs in the member who has linked this account of another service. If there is none, creates one. */
function signInWith(call: Call, service: Service, identity: unknown) {
  // Without this check, a missing identity would equal the missing link of the first member who
  // hasn't linked this service, and that member would be signed in.
  if (!identity) throw refuse('授权信息不完整，请重新登录');
  const { world } = call;
  const registered = world.members.find((member) => member.linked[service] === identity);
  const member =
    registered ??
    world.join({
      phone: '',
      password: '',
      steps: { wechat_linkedin: true },
      linked: { [service]: String(identity) },
    });
  return { data: signIn(call, member) };
}

function linkTo({ world, member }: Call, service: Service, identity: unknown) {
  const me = member();
  if (!identity) throw refuse('授权信息不完整，请重新关联');
  const other = world.members.find((one) => one.linked[service] === identity);
  // Linking an account again to the member who has it already is allowed.
  if (other && other !== me) throw refuse('这个账号已经关联了其他会员');
  me.linked[service] = String(identity);
  // Apple counts for this step as well as WeChat.
  me.steps.wechat_linkedin = true;
  return next(me);
}

function unlink({ member }: Call, service: Service) {
  // The step stays finished, so unlinking doesn't send the member back to it.
  delete member().linked[service];
}

/**
 * The stand-in for the WeChat app sends the same code whenever it runs on the same device, so the code
 * identifies a person.
 */
const wechatIdentity = (code: unknown) => `wechat-${code}`;

const TAKEN = '这个手机号已经注册过，请直接登录';

export const signInRoutes: Routes = {
  'GET /micro/sms/identifying_codes': ({ query }) => {
    if (!/^1\d{10}$/.test(String(query.phone))) throw refuse('手机号码格式不正确');
    return { message: '验证码已发送：本地服务用手机号的后四位' };
  },

  'POST /micro/users/login': withBody(signInForm, (call) => {
    const { phone, password } = call.body;
    const member = byPhone(call.world, phone);
    if (!member || member.password !== password) throw refuse('手机号码或密码不正确');
    return { data: signIn(call, member) };
  }),

  // A member who came through WeChat has an account already. It gets the phone number, unless an older account
  // has that number: then WeChat is linked to the older one.
  'POST /micro/users/signup': withBody(signUpForm, (call): SignUpBody => {
    const { world, me, body, once } = call;
    const phone = checkCode(body.phone, body.identifying_code);
    const owner = byPhone(world, phone);
    // A signed-in member without a phone number, so one who came through another service. Somebody
    // who has a number and repeats this step isn't a visitor.
    const visitor = me?.phone ? undefined : me;
    const account = { phone, password: body.password };
    const member = once(() => {
      // Refuses a number that belongs to somebody else, except for a visitor, who is taken to be
      // its owner after entering the right code.
      if (owner && owner !== me && !visitor) throw refuse(TAKEN);
      // The order matters: an older account with this number goes before the visitor's, and a new
      // member is created only if there is neither.
      return owner ?? visitor ?? world.join({ ...account, steps: {}, linked: {} });
    });
    // If the number has an owner, that has to be the chosen account before anything is written to
    // it.
    if (owner && owner !== member) throw refuse(TAKEN);
    if (visitor && member !== visitor) {
      // The links move to the older account. The visitor's are then emptied, or signInWith could
      // still find the visitor by the same identity.
      Object.assign(member.linked, visitor.linked);
      visitor.linked = {};
      member.steps.wechat_linkedin = true;
    }
    Object.assign(member, account);
    member.steps.phone = true;
    // After a plain sign-up by phone, `to_wechat` is true and `to_tabbar` false. For an older
    // account with its steps finished it is the other way round.
    return {
      data: signIn(call, member),
      to_wechat: !member.steps.wechat_linkedin,
      to_tabbar: !openStep(member.steps),
    };
  }),

  'POST /micro/users/reset_password': withBody(signUpForm, ({ world, body }) => {
    const phone = checkCode(body.phone, body.identifying_code);
    orNotFound(byPhone(world, phone), '账号').password = body.password;
  }),

  'GET /micro/wechats/auth_token': (call) => signInWith(call, 'wechat', call.query.unionid),
  'POST /micro/wechats/bind_wechat': withBody(wechatForm, (call) =>
    linkTo(call, 'wechat', 'code' in call.body ? wechatIdentity(call.body.code) : call.body.unionid),
  ),
  'POST /micro/wechats/unbind_wechat': (call) => unlink(call, 'wechat'),

  'GET /micro/apple_signins/auth_token': (call) => signInWith(call, 'apple', call.query.userIdentity),
  'POST /micro/apple_signins/bind_appleid': withBody(appleForm, (call) =>
    linkTo(call, 'apple', call.body.userIdentity),
  ),
  'POST /micro/apple_signins/unbind_appleid': (call) => unlink(call, 'apple'),

  // Stands in for WeChat's own server.
  'POST /sns/oauth2/access_token': ({ query }) => ({
    openid: wechatIdentity(query.code),
    unionid: wechatIdentity(query.code),
    access_token: String(query.code),
  }),
  'POST /sns/userinfo': () => ({ nickname: '微信用户', headimgurl: '' }),

  'GET /onboardings/onboarding_status': ({ member }) => {
    // Here `onboarding_status` holds the flags of the steps, whereas `next` puts the name of a
    // single step under the same key.
    const { steps } = member();
    return {
      data: {
        needs_onboarding: Boolean(openStep(steps)),
        onboarding_status: steps,
        wechat_binding_config: {
          app_id: 'wx0000000000000000',
          bind_api: '/micro/wechats/bind_wechat',
          message: '也可以稍后在“关联其他账号”里再试。',
        },
      },
    };
  },
  'POST /onboardings/skip_wechat_linkedin': ({ member }) => {
    const me = member();
    // Skipping sets the same flag as linking, so whether WeChat is really linked can be seen only
    // in `linked`.
    me.steps.wechat_linkedin = true;
    return next(me);
  },

  'GET /ads': (call) => {
    const ad = content.service.launch_ads[0]!;
    return { data: { cover: picture(call, 'ads', ad.cover), redirect: link(call.world, ad.open) } };
  },
  'POST /users/report_device': ({ member }) => void member(),
};
