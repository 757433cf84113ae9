/*
 * Checks the pure functions behind the project form, without rendering anything: validation, the
 * conversion from and to the service's record, and the decision about a new review. Most cases
 * start from one valid form and change a few fields, so a differing result comes from that change.
 */
import type { IdeaRecord } from '../../store/records/idea';
import { formOf, type IdeaForm, mistakeIn, requestBody } from './ideaForm';
import { needsReview } from './needsReview';

/**
 * Valid as it stands. The description has exactly 50 characters, the shortest length accepted, so
 * one character less must fail.
 */
const form: IdeaForm = {
  title: '夜班交接本',
  investment: '10万以下',
  city: '苏州',
  team_members: '1-3人',
  partners_count: '单干',
  description: '写'.repeat(50),
  cover: 'blob:logo',
  pictures: ['blob:a'],
};

// Rows with several faults pin down which message wins. With 49 characters and no logo, the
// description is reported, because its check runs before the one for the logo.
test.each<[string | undefined, Partial<IdeaForm>]>([
  [undefined, {}],
  ['项目名称不能为空', { title: ' \n ' }],
  // The check has an order of its own, which isn't that of the fields.
  ['团队人数不能为空', { team_members: undefined, city: undefined, investment: undefined }],
  ['项目描述不能少于50字', { description: '写'.repeat(49), cover: undefined }],
  ['封面不能为空', { cover: undefined, pictures: [] }],
  ['产品图片不能为空', { pictures: [] }],
])('%s', (mistake, change) => expect(mistakeIn({ ...form, ...change }, true)).toBe(mistake));

test('a published project can have no pictures', () =>
  expect(mistakeIn({ ...form, cover: undefined, pictures: [] }, false)).toBeUndefined());

test('new pictures are sent with their web addresses, even if the local one contains "http"', () => {
  // Shows that a picture counts as local by how its address begins; a search for "http" anywhere
  // in it would take this one for uploaded.
  const picked = 'blob:http://localhost/1';
  const [one, two] = ['https://files.example/1.png', 'https://files.example/2.png'];
  const body = requestBody(
    { ...form, partners_count: '5人及以上', pictures: [picked, one, two] },
    new Map([
      ['blob:logo', 'https://files.example/logo.png'],
      [picked, 'https://files.example/new.png'],
    ]),
  );
  expect(body.idea).toMatchObject({
    cover: 'https://files.example/logo.png',
    partners_count: 5,
    recruit: false,
  });
  // The new picture is first in the form and keeps position 0, but moves to the end of the list.
  // The other two keep their relative order, since the sort is stable.
  expect(body.idea_detail?.detail).toEqual([
    { url: one, position: 1 },
    { url: two, position: 2 },
    { url: 'https://files.example/new.png', position: 0 },
  ]);
});

test('without new pictures the list of pictures is empty', () =>
  expect(requestBody({ ...form, pictures: [] }, new Map()).idea_detail).toEqual({ detail: [] }));

test.each([
  [0, '单干', 0],
  ['2人', '2人', 2],
  ['十几人', '十几人', '十几人'],
])('a loaded count of %s shows as %s and is sent as %s', (loaded, shown, sent) => {
  // The index 0 must survive both ways although it is falsy. The text "2人" matches no index on
  // loading, is kept as text and becomes 2 on sending. An unknown text has no place in the list
  // and goes back as it came.
  const opened = formOf({ title: '', partners_count: loaded } as unknown as IdeaRecord);
  expect(opened.partners_count).toBe(shown);
  expect(requestBody(opened, new Map()).idea.partners_count).toBe(sent);
});

/**
 * Two pictures against the one in `form` count as an addition; the empty list further down
 * doesn't.
 */
const picture = { pictures: ['blob:a', 'blob:b'] };
test.each<[string, before: boolean, change: Partial<IdeaForm>, accepted: boolean, after: boolean]>([
  ['a new name', false, { title: '新' }, false, true],
  ['a new description', false, { description: '新' }, true, true],
  ['a description after a name, before the review', true, { description: '新' }, false, false],
  ['a further picture', false, picture, true, true],
  ['a removed picture', false, { pictures: [] }, true, false],
  ['another city', false, { city: '杭州' }, true, false],
])('%s', (_, before, change, accepted, after) =>
  expect(needsReview(before, form, change, accepted)).toBe(after),
);
