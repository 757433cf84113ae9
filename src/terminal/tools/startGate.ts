import type { FacadeResult, GroupAgentFacade } from '../../agent/types';
import type { RecipientDriverRequest, ReferralScenario } from './recipient';

export type SelfTestFacade = Pick<
  GroupAgentFacade,
  | 'listReferralSelfTestScenarios'
  | 'createReferralSelfTest'
  | 'getReferralSelfTestStatus'
  | 'deleteReferralSelfTest'
>;

/** The state of a test, as the service reports it. */
export interface ReferralSelfTestStatus {
  /** The app has found the test's referral in the same way as any other referral. */
  discovered?: boolean;
  introduced_at?: string | null;
  injection_count_estimated?: number;
}

/** The abilities that the app needs for a test. */
export interface ReferralProtocol {
  resolveIncomingReferral?: (test: {
    selfTestRunId: string;
    microStatus: ReferralSelfTestStatus;
  }) => Promise<{ introText?: string; introRendered?: boolean }>;
  generateRecipientReply?: (request: RecipientDriverRequest) => Promise<string>;
  sendRecipientMessage?: (text: string) => Promise<Pick<FacadeResult, 'ok'>>;
}

export interface ReferralRuntimeFlags {
  loggedIn: boolean;
  chatReady: boolean;
  otherAutopilotRunning: boolean;
}

const REFERRAL_PROTOCOL_GAPS = [
  {
    code: 'IOS-R02',
    capability: 'resolveIncomingReferral',
    label: 'incoming-referral 正式发现接口未接入',
  },
  {
    code: 'IOS-R04',
    capability: 'resolveIncomingReferral',
    label: '生产 intro 获取与渲染确认协议未接入',
  },
  { code: 'IOS-R11', capability: 'generateRecipientReply', label: '受控 Driver LLM 接口未接入' },
] as const;

export type ProtocolGap = (typeof REFERRAL_PROTOCOL_GAPS)[number];

export const protocolGaps = (protocol: ReferralProtocol): ProtocolGap[] =>
  REFERRAL_PROTOCOL_GAPS.filter(({ capability }) => !protocol[capability]);

interface Gate {
  scenario?: ReferralScenario;
  runtime: ReferralRuntimeFlags;
  protocol: ReferralProtocol;
}

/** Returns why no test can start now; null if one can. */
export function evaluateStartGate({ scenario, runtime, protocol }: Gate): string | null {
  if (!scenario) return '请先选择测试场景';
  if (!runtime.loggedIn) return '当前用户未登录';
  if (!runtime.chatReady) return 'Chat 消息通道未连接';
  if (runtime.otherAutopilotRunning) return '另一 Autopilot 正在运行';
  if (!protocol.sendRecipientMessage) return '被推荐方消息发送协议未接入';
  const gaps = protocolGaps(protocol);
  return gaps.length ? gaps.map(({ label }) => label).join('；') : null;
}
