/*
 * Renders the partner card, the project row and the listing row, and compares what a member would
 * see and press. For the cards, `shown` flattens the page into texts and picture labels, which are
 * joined with spaces and compared as one string. For project rows, the calculated height is
 * checked together with the buttons that appear. The tests with clicks check that a button inside
 * a row doesn't also trigger the row.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import type { RecruitListRecord } from '../../store/records/recruit';
import { IdeaListItem, ideaRowHeight } from './IdeaListItem';
import { PartnerCard } from './PartnerCard';
import { RecruitListItem } from './RecruitListItem';

/** Returns the visible content in order: texts, and the labels or file names of pictures. */
const shown = (page: Element) =>
  Array.from(
    page.querySelectorAll('*'),
    (part) => part.getAttribute('alt') || (part.children.length ? '' : part.textContent),
  ).filter(Boolean);

/**
 * The cases spread this record and add marks to it. The empty avatar leaves no file name in the
 * expected text.
 */
const member = {
  id: 1,
  number: 101,
  name: '林知夏',
  avatar: '',
  last_accessed_at: '刚刚',
  status_role: '联合创始人',
  skills: [{ id: 1, name: '增长' }],
};
/**
 * The two ids differ on purpose of the checks: `idea_id` makes `promotionOf` choose a project,
 * while the edit and refresh buttons must pass on `id`, which is 5.
 */
const project = {
  id: 5,
  idea_id: 7,
  title: '排产助手',
  city: '苏州',
  investment: '100万',
  team_members: '4人',
  vertical: '制造',
  sub_vertical: '软件',
  comments_count: 3,
  followers_count: 4,
};
/**
 * There is no `sub_vertical`, so the trade is shown as 制造 without a dot. The cast allows a record
 * with just the fields of the card.
 */
const listing = {
  id: 6,
  avatar: '',
  title: '招合伙人',
  vertical: '制造',
  partner_model: '全职',
  partner_geo: '上海',
  total_views: 9,
  total_applys: 2,
  highlights: '三家试点',
} as ComponentProps<typeof PartnerCard>['itemData'];

// The expected strings follow the order of the elements, so moving a mark or a text within the
// card changes them. A mark such as VIP会员 comes from the label of a picture, not from a text.
test.each<[string, ComponentProps<typeof PartnerCard>, string]>([
  ['member', { itemData: member }, '林知夏 刚刚 联合创始人 增长'],
  [
    'member with every mark',
    {
      itemData: {
        ...member,
        is_vip: true,
        zhima_verified: true,
        verified: true,
        is_ad: '置顶',
        seeking: '找销售',
      },
    },
    '林知夏 VIP会员 已实名认证 置顶 联合创始人 工作已认证 增长 找销售>',
  ],
  [
    'member without anything',
    { itemData: { id: 1, number: 1, name: '高远', avatar: '' } },
    '高远 未透露当前经历',
  ],
  [
    'advertisement',
    { itemData: { type: 'Ad', id: 1, description: '路演日', label: '广告', action: '报名' } },
    '路演日 广告 报名>',
  ],
  [
    'promoted member',
    { itemData: { ...member, type: 'Zuzuduvazu', description: '找人' } },
    '直通车 林知夏 联合创始人 需求描述: 找人 增长',
  ],
  [
    'promoted project',
    { itemData: { ...project, type: 'Zuzuduvazu' } },
    '直通车 排产助手 苏州 | 100万 | 4人 制造·软件 3条评论 4人关注',
  ],
  [
    'quick-recruit listing',
    { itemData: listing, isProject: true },
    '直通车 招合伙人 制造 | 全职 | 上海 三家试点 9人浏览 2人已经报名',
  ],
])('partner card: %s', (_, props, expected) => {
  const { container } = render(<PartnerCard {...props} />);
  // Comparing the whole string also catches content that should be absent, such as the label of a
  // badge the member doesn't have.
  expect(shown(container).join(' ')).toBe(expected);
});

test('the ignore button hides a member or an advertisement without opening it', () => {
  const onPress = jest.fn();
  const onLongPress = jest.fn();
  const ad = { type: 'Ad' as const, id: 1, description: '路演日', label: '广告' };
  // Both cards stay in the document, because each `render` adds a container of its own. The query
  // below therefore finds two ignore buttons.
  render(<PartnerCard itemData={member} showIgnore onPress={onPress} onLongPress={onLongPress} />);
  render(<PartnerCard itemData={ad} showIgnore onPress={onPress} onLongPress={onLongPress} />);
  for (const ignore of screen.getAllByRole('button', { name: /^不感兴趣：/ })) fireEvent.click(ignore);
  // The button reports through `onLongPress`, once for each card. A call of `onPress` would mean
  // that the tap had also opened the record.
  expect([onLongPress, onPress].map((call) => call.mock.calls.length)).toEqual([2, 0]);
});

/**
 * The record says `retoppable`, but the case "own, moved" still expects 今日已刷新, because the row
 * goes by the `isRetoppable` prop.
 */
const idea = {
  ...project,
  cover: '',
  status: 'accepted' as const,
  status_formatted: '已通过',
  retoppable: true,
};

// The expected heights add up from parts: 110 for the row, 40 more for the line of buttons, 24 for
// a hint and 54 for a reviewer's comment. So a row with buttons and a hint is 110 + 40 + 24 = 174.
// The reviewer's comment counts only with `showComments`, and a rejected project keeps its line of
// buttons but can't be refreshed.
test.each<[string, Partial<ComponentProps<typeof IdeaListItem>>, number, string]>([
  ['in a list', {}, 110, ''],
  ['own', { isMyIdea: true }, 110, ''],
  ['own, may be moved up', { isMyIdea: true, showEdit: true, isRetoppable: true }, 150, '编辑 刷新'],
  [
    'own, moving',
    { isMyIdea: true, showEdit: true, isRetoppable: true, isRetopping: true },
    150,
    '编辑 刷新中...',
  ],
  ['own, moved', { isMyIdea: true, showEdit: true }, 150, '编辑 今日已刷新'],
  [
    'own, rejected',
    { itemData: { ...idea, status: 'rejected' }, isMyIdea: true, showEdit: true, isRetoppable: true },
    150,
    '编辑',
  ],
  [
    'own, with a hint',
    { itemData: { ...idea, hint: '完善资料' }, isMyIdea: true, showEdit: true },
    174,
    '编辑 今日已刷新 完善资料',
  ],
  ['reviewed', { itemData: { ...idea, reviewer_comment: '太短' }, showComments: true }, 164, ''],
  ['reviewed, elsewhere', { itemData: { ...idea, reviewer_comment: '太短' } }, 110, ''],
])('project row: %s', (_, props, height, buttons) => {
  // The case comes last, so that its own `itemData` replaces the default record.
  const own = { itemData: idea, ...props };
  render(<IdeaListItem {...own} />);
  // The first button is the row itself, whose text isn't of interest here.
  const [, ...others] = screen.getAllByRole('button').map((button) => button.textContent);
  expect([ideaRowHeight(own), others.join(' ')]).toEqual([height, buttons]);
});

test('the buttons and the hint of a project don’t press the row', () => {
  const calls = { onPress: jest.fn(), onEdit: jest.fn(), onRetop: jest.fn(), onHint: jest.fn() };
  // With a `redirect` the hint ends in ">>" and can be pressed. Without it, the same hint is
  // plain.
  const itemData = { ...idea, hint: '完善资料', redirect: { check_idea: 1 } };
  const { rerender } = render(<IdeaListItem itemData={itemData} isMyIdea showEdit isRetoppable {...calls} />);
  for (const text of ['编辑', '刷新', '完善资料>>']) fireEvent.click(screen.getByText(text));
  // Now the refresh is under way and the hint leads nowhere, so the two clicks that follow must do
  // nothing, not even press the row.
  rerender(
    <IdeaListItem itemData={{ ...itemData, redirect: undefined }} isMyIdea showEdit isRetopping {...calls} />,
  );
  for (const text of ['刷新中...', '完善资料']) fireEvent.click(screen.getByText(text));
  const { onPress, onEdit, onRetop, onHint } = calls;
  // Each entry lists the arguments of all calls: edit and refresh got the id 5 once, the hint was
  // called once without arguments, and the row never.
  expect([onEdit, onRetop, onHint, onPress].map((call) => call.mock.calls)).toEqual([[[5]], [[5]], [[]], []]);
});

// Only the title and one tag are set. `arrayContaining` ignores whatever else the row shows.
test('a listing is shown even if a tag is missing', () => {
  const { container } = render(
    <RecruitListItem itemData={{ id: 1, title: '早点铺', vertical: '餐饮' } as RecruitListRecord} />,
  );
  expect(shown(container)).toEqual(expect.arrayContaining(['早点铺', '餐饮']));
});
