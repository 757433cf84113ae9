/*
 * Checks what depends on the screen, and how records of a member become rows for accounts and
 * verifications. For the screen part, `on` loads a separate copy of the utilities with a faked
 * device and window, and the tests read pictures, counts and heights from that copy. The row tests
 * use the normal import, since their results depend on the records passed in.
 */
import { ownPicture } from '../../platform/ownPicture';
import { getSocialList, getVerfications } from '.';

/** Loads the utilities for a screen of this size. */
function on(width: number, statusBarHeight = 24, isTablet = false): typeof import('.') {
  let utils: typeof import('.') | undefined;
  // Screen values are imported as constants, so a size has to be faked before the utilities load.
  // The isolated registry forces a new load, and `doMock` has to come before `require`.
  jest.isolateModules(() => {
    jest.doMock('../../platform/device', () => ({ statusBarHeight, isTablet, isAndroid: false }));
    const { Dimensions } = require('react-native');
    jest.spyOn(Dimensions, 'get').mockReturnValue({ width, height: 800 });
    utils = require('.');
  });
  // `isolateModules` runs its callback synchronously, so the copy is already assigned here.
  return utils!;
}

// The counts come from (width - 30 + 10) / 55, rounded down: 320 gives 5 and 350 gives exactly 6.
// Widths above 350 are fixed at 7.
test.each([
  ['small phone', on(320), { Home: undefined, vip: undefined, Idea: undefined }, 5],
  ['phone', on(360), { Home: 'skeleton_5_user', vip: 'skeleton_5_vipuser', Idea: 'skeleton_5_idea' }, 7],
  ['wide phone', on(390), { Home: 'skeleton_8_user', vip: 'skeleton_8_vipuser', Idea: 'skeleton_8_idea' }, 7],
  ['notch', on(350, 44), { Home: 'skeleton_x_user', vip: 'skeleton_x_vipuser', Idea: 'skeleton_x_idea' }, 6],
  [
    'tablet',
    on(768, 24, true),
    { Home: 'skeleton_ipad_user', vip: 'skeleton_ipad_vipuser', Idea: 'skeleton_ipad_idea' },
    7,
  ],
])('the outline pages and the number of items for a %s', (_, utils, skeletons, items) => {
  const shown = (page: string, vip?: boolean) => ownPicture(utils.getSkeletonImage(page, vip))?.name;
  expect(shown('Home')).toBe(skeletons.Home);
  expect(shown('Home', true)).toBe(skeletons.vip);
  expect(shown('Idea')).toBe(skeletons.Idea);
  expect(utils.findTheLastItem()).toBe(items);
});

test('a notch makes the page smaller', () => {
  const { bottomSafeHeight, tabScreenHeight } = on(390, 44);
  expect([bottomSafeHeight, tabScreenHeight]).toEqual([34, 800 - 34 - 88 - 49]);
  expect(on(390).tabScreenHeight).toBe(800 - 64 - 49);
});

describe('accounts elsewhere', () => {
  const network = {
    wechat: { value: 'lin-zx', level: 'to_friend' as const, action: 'copy' as const },
    weibo: { value: '' },
    linkedin: { value: '未填写', level: 'to_all' as const },
  };
  // On the own profile, a missing or empty value becomes '未填写', and a value that already has this
  // text gets no visibility suffix. For another member the values pass through unchanged, so the
  // absent website stays undefined.
  test.each([
    ['the own profile', true, ['lin-zx/好友可见', '未填写', '未填写', '未填写']],
    ['another member', false, ['lin-zx', '', '未填写', undefined]],
  ])('on %s', (_, own, values) => {
    const rows = getSocialList(network, own);
    expect(rows.map((row) => row.value)).toEqual(values);
    expect(rows[0]).toMatchObject({ title: '微信', action: 'copy', type: 'wechat' });
  });
  test('without a record there are none', () => {
    expect(getSocialList(null)).toEqual([]);
    expect(getSocialList('' as never)).toEqual([]);
  });
});

test('a role can only be verified after the real name', () => {
  const speed_verify = { credit: 1, price: 0, image: '', product_name: '' };
  const [name, role] = getVerfications({ speed_verify, locked: true });
  // Until the name is verified, the role row carries the parameters of the name row, including the
  // offer of a quick check.
  expect(role).toMatchObject({ route: 'RoleList', param: name!.param, locked: true });
  expect(getVerfications({ speed_verify, zhima_name_verified: true })[1]!.param).toEqual({ mode: 'role' });
});
