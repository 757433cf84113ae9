/*
 * Checks the export as a whole, from conversation state through buildSafeDebugPack to the text of
 * exportText. Private details must vanish from messages, harmless look-alikes must stay, and the
 * limits on size and fields must hold.
 */
import { run, said, talk } from '../../../test/terminal';
import { buildSafeDebugPack } from './debugPack';
import { exportText } from './exportText';

// The third column is a fragment that must not survive, often just a part of the detail. For the
// bank card it is a group from the middle, so hiding only the beginning or the end would fail.
test.each([
  ['a phone number', '我的手机是138 0013 8000，微信同号', '138 0013 8000'],
  ['a phone number in a word', 'tel+8613800138000', '13800138000'],
  ['a header', 'Authorization: Bearer abc.DEF-123', 'abc.DEF-123'],
  ['a token in an address', '看 https://a.example/x?private_token=t0psecret 吧', 't0psecret'],
  ['a key', '用 sk-1234567890abcdef 试试', '1234567890abcdef'],
  ['a named key', '{"api_key": "s3cr3t"}', 's3cr3t'],
  ['a mail address', '写信到 me@mail.example 就好', 'me@mail.example'],
  ['a landline', '座机 0512-68881234', '68881234'],
  ['a landline without its area', '电话是6888 1234，下午在', '6888 1234'],
  ['an address', '来苏州市工业园区星湖街328号创意园3幢1201室找我', '星湖街328号'],
  ['a door', '来苏州市工业园区星湖街328号创意园3幢1201室找我', '1201'],
  ['an identity number', '身份证11010519491231002X', '11010519491231002X'],
  ['a bank card', '打到 6222 0212 3456 7890 123', '7890'],
  ['a password', '密码是 kinmora1', 'kinmora1'],
  ['a code', '验证码：4821', '4821'],
])('%s in a message isn’t exported', (_name, text, secret) => {
  const exported = exportText(buildSafeDebugPack(talk({ messages: [said('user', text)] })));
  expect(exported).not.toContain(secret);
  // Parsing proves that the replacement left valid JSON and that the message itself was kept.
  expect(JSON.parse(exported).messages).toHaveLength(1);
});

test('ids, times and ordinary words are exported unchanged', () => {
  // These values contain long digit runs, such as the 13 digits in messageId, which a pattern that
  // is too broad would take for a phone number.
  const texts = {
    id: '0a1b2c3d-0000-4000-8000-000000000001',
    messageId: 'ga_android_1771234567890_0a1b2c',
    time: '2026-03-01T09:10:00.000Z',
    text: '路上花了 3 天，找 2 位懂电话销售的人，预算 120000 元',
  };
  expect(JSON.parse(exportText(texts))).toEqual(texts);
});

test('long conversations are exported whole, other lists within limits, and no field that isn’t listed', () => {
  // The text exceeds the 8000 characters allowed for a run but not for a message. Of the 25 runs
  // below, r5 to r24 should remain.
  const text = '话'.repeat(20_000);
  const runs = Object.fromEntries(
    Array.from({ length: 25 }, (_, index) => [`r${index}`, run(`r${index}`, { finalText: text })]),
  );
  // Adds a field that the builder doesn't know. Its value must not turn up anywhere in the pack.
  const state = Object.assign(talk({ messages: [said('user', text)], runs }), { userToken: 'inside' });
  const pack = JSON.parse(exportText(buildSafeDebugPack(state, true)));
  expect(pack.messages[0].text).toBe(text);
  expect(pack.runs.map((one: { run_id: string }) => one.run_id)).toEqual(Object.keys(runs).slice(-20));
  expect(pack.runs[0].final_text).toHaveLength(8000);
  expect(pack).toMatchObject({ admin_mode: true, projection: null, current_run_id: null });
  expect(JSON.stringify(pack)).not.toContain('inside');
});
