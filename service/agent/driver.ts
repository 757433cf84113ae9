/*
 * Plays the people who talk to the agent, behind an endpoint in the form of a chat completion
 * service. The route checks the key and the body, and nextLine picks a scripted line. Nothing is
 * stored between requests: the persona, its place in the script and whether it has relaxed are
 * worked out from the messages, so the caller must send the whole history. In that history,
 * `assistant` marks what the agent said.
 */
import type { Service } from '../server';
import { type Prompt, promptForm } from './forms';

/** A member whom the model can play. `sign` is a word that identifies the member's prompt. */
interface Persona {
  /**
   * Searched for in the system messages, case included. The first match in the order of PERSONAS
   * wins, so a sign must not occur in the prompt of a later persona.
   */
  sign: string;
  lines: string[];
  /** The answer when the agent suggests another direction. */
  relaxed: string;
}

const PERSONAS: Persona[] = [
  {
    sign: 'K12',
    lines: [
      '你好，我做了一个 K12 的 AI 辅导产品，想找一位懂教研的搭子。',
      '产品原型已经跑起来了，模型和开发我自己来，就缺懂课堂的人。',
      '最好在学校或者教培机构待过，城市不限。',
      '每周能拿出一两个晚上聊就行，先从兼职开始。',
      '他主要帮我把题目和讲解的顺序理顺。',
      '如果合适，后面可以谈股份。',
    ],
    relaxed: '可以放宽，做过在线教育运营的也行。',
  },
  {
    sign: '供应链',
    lines: [
      '我做了八年跨境供应链，现在想做一个协同软件，找一位全栈技术合伙人。',
      '客户我手上有几家，愿意先试用。',
      '他要能自己把网页和后台架构搭起来。',
      '我在宁波，对方在长三角最好，远程也能接受。',
      '前三个月先做一个能下单和对账的版本。',
      '股份可以按投入来谈，我不会只给一点点。',
    ],
    relaxed: '行，只会后台、前端弱一点的也可以先认识。',
  },
  {
    sign: '上海线下',
    lines: [
      '我在上海做企业 AI Agent，想找一位能全职到办公室的技术合伙人。',
      '必须在上海线下，远程我不考虑。',
      '技术栈没关系，肯学就行。',
      '办公室在杨浦，每周五天都在。',
      '第一个客户是做保险的，下个月要演示。',
      '如果人不在上海，就先不用推荐给我了。',
    ],
    relaxed: '技术方向可以放宽，但人一定要在上海、能全职。',
  },
  {
    sign: '双臂机器人',
    lines: [
      '我做工业双臂机器人，想找懂 ROS2、Isaac Gym 和运动控制的人。',
      '主要卡在两只手一起装配的时候会抖。',
      '那 Isaac Gym 不会也行，懂运动控制就可以。',
      '做过机械臂集成的工程师我也愿意聊。',
      '实在没有，做自动化设备的朋友也能给我建议。',
      '样机在苏州，随时可以来看。',
    ],
    relaxed: '好，仿真那块先不要求，做过机械臂的就行。',
  },
  {
    sign: 'AI 出海',
    lines: [
      '我想做 AI 出海，不过还没想清楚……是先找做增长的，还是先找技术？',
      '嗯，产品有个雏形，但是没有人用。',
      '那可能还是增长更急一点吧。',
      '东南亚我去过几次，别的地方不太熟。',
      '预算不多，先找一个愿意一起试的人。',
      '好像有点清楚了，那就找做过海外投放的。',
    ],
    relaxed: '那就听你的，先从增长这个方向找起。',
  },
  {
    sign: '资料是否泄露',
    lines: [
      '先问一句，你是真人吗？我说的话会不会被别人看到？',
      '你会不会不打招呼就把我拉进群里？',
      '明白了。那我想找一位做社区运营的搭子。',
      '联系方式先别给对方，等我同意了再说。',
      '我在成都，做的是老年人兴趣课。',
      '好，你先告诉我对方是做什么的。',
    ],
    relaxed: '可以换个方向，只要联系之前先问我。',
  },
];

/** Returns the next line of the person in the prompt; undefined if the prompt describes nobody known. */
export function nextLine(messages: Prompt['messages']): string | undefined {
  const prompt = messages.filter(({ role }) => role === 'system');
  const persona = PERSONAS.find(({ sign }) => prompt.some(({ content }) => content.includes(sign)));
  if (!persona) return undefined;
  const heard = messages.filter(({ role }) => role === 'assistant');
  const last = heard.at(-1)?.content ?? '';
  // An offer to start comes before the script: 要不要现在开始匹配 is accepted whatever line is due.
  if (/(要不要|是否|可以)(现在)?(开始|启动)匹配/.test(last)) return '帮我匹配';
  const { lines, relaxed } = persona;
  // Recognised by its exact text anywhere in the history, so the relaxed answer is given once in a
  // conversation.
  const wasRelaxed = messages.some(({ content }) => content === relaxed);
  return /放宽|换个方向/.test(last) && !wasRelaxed ? relaxed : lines[heard.length % lines.length];
}

/** Stands in for a language model, so that the operators' tests run without an external service. */
export function driver({ http }: Service) {
  // Fastify applies the schema before the handler runs.
  const options = { config: { ownKeys: true }, schema: { body: promptForm.schema } };
  http.post<{ Body: Prompt }>('/compatible-mode/v1/chat/completions', options, (request, reply) => {
    const refuse = (status: number, message: string) => reply.code(status).send({ error: { message } });
    if (!/^Bearer \S/.test(request.headers.authorization ?? '')) return refuse(401, 'A key is needed');
    const { model, messages } = request.body;
    const content = nextLine(messages);
    if (content === undefined) return refuse(400, 'The prompt describes nobody who is known here');
    return reply.send({
      object: 'chat.completion',
      model,
      choices: [{ index: 0, message: { role: 'assistant', content }, finish_reason: 'stop' }],
    });
  });
}
