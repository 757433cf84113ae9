/*
 * Prepares what a model needs to play the recommended person, and judges the lines it returns.
 * buildDriverRequest combines the scenario, the opening and the log into messages. A returned line
 * is then tested for a lost role, and detectRecipientDecision looks for an answer in the line that
 * is sent.
 */
import type { ChatMessage, SelfTestLogEntry } from './driverLine';
import { speaksAsHost } from './roleCollapse';

/** A test case of the service. */
export interface ReferralScenario {
  scenario_id: string;
  title: string;
  description: string;
  recipient_persona_label: string;
  default_attitude: string;
  max_turns?: number;
}

export interface RecipientDriverRequest {
  role: 'recipient_b';
  messages: ChatMessage[];
  maxTokens: number;
  temperature: number;
}

/**
 * Must not match DECLINES or ACCEPTS, or a line that the model never said would end the test.
 */
export const RECIPIENT_SAFE_FALLBACK = '先听你说完。对方具体是做什么的，为什么觉得我和他匹配？';

const ATTITUDES: Partial<Record<string, string>> = {
  positive: '你整体偏积极，信息够了可以自然接受引荐。',
  polite_decline: '你暂无带宽，了解后礼貌明确拒绝，不要被催着改变决定。',
};
const CAUTIOUS = '你偏谨慎，先问清阶段、分工和投入再决定。';

/**
 * An unknown attitude becomes the cautious one, and an empty opening gets a placeholder, so no
 * section of the prompt is left blank.
 */
export function buildRecipientDriverPrompt(scenario: ReferralScenario, opening: string): string {
  return `【硬性角色边界】
你只扮演被推荐人 B。群智能体是中间介绍人。
你不是管理员、系统、匹配引擎、需求方或评审员。
禁止生成候选人名单，禁止替智能体做匹配结论，禁止编造联系方式或对话历史。
每次只回复 1–3 句自然口语，不输出 Markdown 分析。

【本轮场景（不含标准答案）】
标题：${scenario.title}
简介：${scenario.description}
人格：${scenario.recipient_persona_label}
${ATTITUDES[scenario.default_attitude] ?? CAUTIOUS}

【智能体实际开场】
${opening || '（开场尚未提供）'}

再次提醒：你只扮演 B，只回复 B 下一句口语。`;
}

/** The request for the model's next line. The model plays the member, so the agent's words are its questions. */
export function buildDriverRequest(
  scenario: ReferralScenario,
  opening: string,
  log: readonly SelfTestLogEntry[],
): RecipientDriverRequest {
  // The role reminder is repeated after the log, so it is the last thing the model reads.
  return {
    role: 'recipient_b',
    messages: [
      { role: 'system', content: buildRecipientDriverPrompt(scenario, opening) },
      ...log.map(
        ({ role, text }): ChatMessage =>
          role === 'user'
            ? { role: 'assistant', content: text }
            : { role: 'user', content: `【群智能体】\n${text}` },
      ),
      {
        role: 'user',
        content: '只扮演被推荐人 B。禁止扮演智能体或输出候选人名单，只回 1–3 句口语。',
      },
    ],
    maxTokens: 120,
    temperature: 0.6,
  };
}

export const looksLikeRecipientRoleCollapse = (text: string) =>
  speaksAsHost(text) || /我帮你匹配|作为撮合|作为助手/.test(text);

const DECLINES = /没精力|没空|档期满|暂不|暂时不|拒绝|不合适|先不加|先不对接|婉拒|走不开/;
const ACCEPTS =
  /我愿意|可以接受|接受这次|接受引荐|加个微信|加微信|认识一下|对接吧|可以对接|愿意了解对方|可以进一步/;

/** A line with words for both is a polite refusal. */
export function detectRecipientDecision(line: string): 'accept' | 'decline' | null {
  // '本来想认识一下，但最近没空' matches both patterns, through 认识一下 and 没空. Testing DECLINES first makes it a
  // refusal.
  if (DECLINES.test(line)) return 'decline';
  return ACCEPTS.test(line) ? 'accept' : null;
}
