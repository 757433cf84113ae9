/** Phrases of a model that has slipped into the agent's role: it lists people or reports like a machine. */
const SPEAKS_AS_HOST =
  /候选人\s*[123一二三]|系统正在加载|匹配结论|能力分级|管线就绪|我这边有\s*\d+\s*个候选人|简要画像/;

export const speaksAsHost = (text: string) => SPEAKS_AS_HOST.test(text);
