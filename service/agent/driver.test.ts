/** @jest-environment node */
import { DEMAND_TEST_PERSONAS } from '../../src/terminal/tools/personas';
import { createService, type Service } from '../server';
import { nextLine } from './driver';

let service: Service;
beforeAll(async () => {
  service = await createService();
});
afterAll(() => service.http.close());

test('each persona has lines of its own and never repeats one immediately', () => {
  const talks = DEMAND_TEST_PERSONAS.map(({ systemPrompt }) => {
    const messages = [{ role: 'system', content: systemPrompt }];
    return Array.from({ length: 8 }, () => {
      const line = nextLine(messages)!;
      messages.push({ role: 'user', content: line }, { role: 'assistant', content: '要不要放宽一点？' });
      return line;
    });
  });
  expect(new Set(talks.map(([first]) => first)).size).toBe(DEMAND_TEST_PERSONAS.length);
  // The last line is compared with undefined, which equals no line.
  for (const talk of talks) expect(talk.filter((line, index) => line === talk[index + 1])).toEqual([]);
});

const prompt = [{ role: 'system', content: DEMAND_TEST_PERSONAS[0].systemPrompt }];

// The first row has a good body, so its 401 comes from the missing key alone. The last two bring a
// key and fail for what they send.
test.each([
  ['without a key', {}, { model: 'm', messages: prompt }, 401],
  ['with a key of its own', { authorization: 'Bearer k' }, { model: 'm', messages: prompt }, 200],
  ['about nobody', { authorization: 'Bearer k' }, { messages: [null, 1, {}] }, 400],
  ['about nothing', { authorization: 'Bearer k' }, {}, 400],
])('a request %s', async (_name, headers, payload, status) => {
  const url = '/compatible-mode/v1/chat/completions';
  const answer = await service.http.inject({ method: 'POST', url, headers, payload });
  expect(answer.statusCode).toBe(status);
});
