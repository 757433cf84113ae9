import { content, read } from '../content';

/** The messages that one kind of person writes in a circle. */
export interface Temper {
  temper: string;
  join: string[];
  write: string[];
  decline: string[];
  members: string[];
}

export type Moment =
  | '起草好了'
  | '有更新'
  | '没有变'
  | '还差一句'
  | '开始匹配'
  | '找到人'
  | '没找到'
  | '没有别人'
  | '对方答应'
  | '对方没来';

interface AssistantTexts {
  /** Answers to questions about the assistant itself. `words` is a regular expression. */
  help: { words: string; say: string[]; replies?: string[] }[];
  /** Members with the assistant can't enter the venue, so these texts must not send them there. */
  talk: { id: string; say: string[] }[];
  files: { kind: string; name: string[]; say: string[] }[];
  /** Trades that none of the roles stands for, with their skills. */
  trades: { trade: string; tags: string[] }[];
  flow: { moment: string; say: string[] }[];
  outlook: { role: string; steps: string[] }[];
  compose: { situation: string; say: string[] }[];
  suggest: { about: string; words: string[]; say: string[] }[];
  tempers: Temper[];
  replies: string[];
}

export interface SampleCircle {
  owner: string;
  kind: 'offer' | 'need';
  status: 'draft' | 'active' | 'paused' | 'closed';
  title: string;
  text: string;
  conditions: string[];
  members: string[];
  invited: string[];
  messages: { by: string; text: string }[];
}

const { assistant } = read<{ assistant: AssistantTexts }>('host');

export const texts = assistant;

export const samples = content.service.assistant as {
  greeting: string[];
  suggested: string[];
  circles: SampleCircle[];
  portrait: Record<string, { doing: string; background: string; offer: string; need: string }>;
};
