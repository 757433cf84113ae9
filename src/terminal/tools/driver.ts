/*
 * Sends one chat completion request with the operator's key and returns the text of the first
 * choice. A failed request ends in an Error with a Chinese message, while a successful answer
 * without text gives an empty string.
 */
import axios from 'axios';
import { exchange } from '../../platform/exchange';
import type { ChatMessage } from './driverLine';

export const DEFAULT_DRIVER_MODEL = 'qwen-turbo';

/** Models can take long to answer. */
const PATIENCE = 60_000;

export interface DriverReplyRequest {
  endpoint: string;
  model: string;
  apiKey: string;
  messages: ChatMessage[];
  maxTokens: number;
  temperature: number;
}

interface Completion {
  choices?: { message?: { content?: unknown } }[];
}

const FAILURES: Partial<Record<string, string>> = {
  timeout: 'Driver LLM 长时间没有回复',
  unreadable: 'Driver LLM 的回复无法读取',
};

/** Asks the model for its next line. Only the operator's key goes along, never the member's token. */
export async function requestDriverReply(request: DriverReplyRequest): Promise<string> {
  const { endpoint: url, apiKey, model, messages, maxTokens: max_tokens, temperature } = request;
  const headers = { 'Content-Type': 'application/json', Authorization: `Bearer ${apiKey}` };
  const data = { model, messages, max_tokens, temperature };
  const answer = await exchange<Completion>(
    axios,
    { method: 'POST', url, data, headers },
    { timeout: PATIENCE },
  );
  const { ok, status, body, failure = '' } = answer;
  if (!ok) {
    // A failure listed in FAILURES has its own text. For others the status is shown, and without a
    // status the server counts as not reached.
    throw new Error(
      FAILURES[failure] ??
        (status ? `Driver LLM 请求失败 (${status})` : '无法连接 Driver LLM，请检查接口地址'),
    );
  }
  const content = body?.choices?.[0]?.message?.content;
  // sanitizeDemandDriverReply replaces an empty line, so missing content is no error here.
  return typeof content === 'string' ? content : '';
}
