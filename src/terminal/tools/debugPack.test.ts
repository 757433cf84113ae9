import { run, said, talk } from '../../../test/terminal';
import { buildSafeDebugPack } from './debugPack';
import { exportText } from './exportText';

test.each([
  ['a phone number', '我的手机是138 0013 8000，微信同号', '138 0013 8000'],
  ['a phone number in a word', 'tel+8613800138000', '13800138000'],
  ['a header', 'Authorization: Bearer abc.DEF-123', 'abc.DEF-123'],
  ['a token in an address', '看 https://a.example/x?private_token=t0psecret 吧', 't0psecret'],
  ['a key', '用 sk-1234567890abcdef 试试', '1234567890abcdef'],
  ['a named key', '{"api_key": "s3cr3t"}', 's3cr3t'],
  ['a mail address', '写信到 me@mail.example 就好', 'me@mail.example'],
])('%s in a message stays in the app', (_name, text, secret) => {
  const exported = exportText(buildSafeDebugPack(talk({ messages: [said('user', text)] })));
  expect(exported).not.toContain(secret);
  expect(JSON.parse(exported).messages).toHaveLength(1);
});

test('long talks are exported whole, the rest within limits, and nothing that is not on the list', () => {
  const text = '话'.repeat(20_000);
  const runs = Object.fromEntries(
    Array.from({ length: 25 }, (_, index) => [`r${index}`, run(`r${index}`, { finalText: text })]),
  );
  const state = Object.assign(talk({ messages: [said('user', text)], runs }), { userToken: 'inside' });
  const pack = JSON.parse(exportText(buildSafeDebugPack(state, true)));
  expect(pack.messages[0].text).toBe(text);
  expect(pack.runs.map((one: { run_id: string }) => one.run_id)).toEqual(Object.keys(runs).slice(-20));
  expect(pack.runs[0].final_text).toHaveLength(8000);
  expect(pack).toMatchObject({ admin_mode: true, projection: null, current_run_id: null });
  expect(JSON.stringify(pack)).not.toContain('inside');
});
