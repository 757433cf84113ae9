/*
 * Calls kindOf and checkForm directly on small hand-made forms, so no screen or upload is
 * involved. The first table covers the choice of a field's kind, the second the messages for
 * mistakes, and the last test the split of a whole form.
 */
import type { FormField } from '../../store/records/form';
import { type Answers, checkForm, kindOf } from './answers';

// Where flags compete, the row shows which one wins: industry beats multi, and file beats user
// because kindOf looks for file first.
it.each<[Partial<FormField>, string]>([
  [{ options: ['线上', '线下'] }, 'options'],
  [{ options: ['一', '二', '三'] }, 'picker'],
  [{ options: ['一', '二', '三'], multi: 1 }, 'options'],
  [{ industry: true, multi: 1 }, 'picker'],
  [{ file: true, user: true }, 'file'],
  [{ multi: true }, 'text'],
])('%j is a %s', (field, kind) => {
  expect(kindOf({ title: '', ...field })).toBe(kind);
});

// The video of 25 seconds and 40 MB breaks both limits, and the duration is reported because it is
// checked first. Exactly 20 seconds still passes.
describe('a form is refused', () => {
  it.each<[string, Partial<FormField>, Answers[string]]>([
    ['问题：未填写', { required: true }, ''],
    ['问题：未填写', { required: true, checkbox: true }, false],
    ['问题：未填写', { required: true, options: ['a'], multi: 1 }, []],
    ['问题：未达最少3张', { required: true, image: true, min: 3 }, ['a', 'b']],
    ['问题：未达最少3张', { required: true, image: true, min: 3 }, undefined],
    ['文件大小不能超过10M', { file: true }, { filePath: 'a', fileName: 'a', fileSize: '12' }],
    ['视频时长不能超过20秒', { video: true }, { url: 'a', duration: 25, fileSize: 40 }],
    ['视频大小不能超过30M', { video: true }, { url: 'a', duration: 20, fileSize: 31 }],
  ])('%s: %j', (problem, field, answer) => {
    expect(checkForm([{ title: '问题', ...field }], { 问题: answer })).toEqual({ problem });
  });
});

it('separates the plain answers, in the order of the form, from the files', () => {
  const form: FormField[] = [
    { title: '照片', image: true },
    { title: '城市', area: true },
    { title: '更多照片', image: true },
    { title: '计划书', file: true },
    { title: '空的照片', image: true },
    { title: '想认识谁', options: ['a', 'b'], multi: 1 },
    { title: '同意', checkbox: true },
    { title: '备注' },
  ];
  const given = {
    照片: ['1'],
    更多照片: [],
    计划书: 'http://plan',
    想认识谁: [],
    城市: '苏州',
    同意: false,
    备注: '',
  };
  // An empty list counts as given, but '', false and the absent 空的照片 are dropped. 计划书 moves ahead
  // of the pictures, which keep their form order because sorting is stable.
  expect(checkForm(form, given)).toEqual({
    answers: [
      { title: '城市', answer: '苏州' },
      { title: '想认识谁', answer: [] },
    ],
    media: [
      { title: '计划书', kind: 'file', value: 'http://plan' },
      { title: '照片', kind: 'image', value: ['1'] },
      { title: '更多照片', kind: 'image', value: [] },
    ],
  });
});
