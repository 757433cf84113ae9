/*
 * Checks which parts of the profile tab appear for given server data. The menu is tested for the
 * choice, order, colour and taps of its rows. The header is tested for its two separate signs of
 * membership, the badge and the bar.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import type { MenuEntry, MenuKey, ProfileUser } from '../../store/records/profile';
import { ProfileMenu } from './ProfileMenu';
import { ProfileTabHeader } from './ProfileTabHeader';

/**
 * Derives the hint from the title, so a row's expected text is the title twice and then 提示.
 */
const entry = (title: string, more?: Partial<MenuEntry>): MenuEntry => ({
  title,
  hint: `${title}提示`,
  hide: false,
  highlighted: false,
  ...more,
});

test('the menu shows the rows that the server wants, except for the one of other systems', () => {
  const pressed: (MenuKey | undefined)[] = [];
  render(
    <ProfileMenu
      menu={{
        kefu: entry('客服'),
        setting: entry('设置', { highlighted: true }),
        review: entry('评价'),
        mission: entry('任务', { hide: true }),
        promo: entry('置顶'),
      }}
      onPress={(row) => pressed.push(row.key)}
    />,
  );
  const rows = screen.getAllByRole('button');
  // The order is that of the component's groups, not of the object above. 任务 is hidden, 评价 belongs
  // to no group, and 客服 appears without its hint.
  expect(rows.map((row) => row.textContent)).toEqual(['置顶置顶提示', '设置设置提示', '客服']);
  const colorOf = (text: string) => getComputedStyle(screen.getByText(text)).color;
  expect(colorOf('设置提示')).not.toBe(colorOf('置顶提示'));
  for (const row of rows) fireEvent.click(row);
  expect(pressed).toEqual(['promo', 'setting', 'kefu']);
});

describe('membership', () => {
  // Renders the header and reduces it to two words: the first from the badge, the second from the
  // bar's button.
  const shown = (user: Partial<ProfileUser>) => {
    const nothing = () => {};
    render(
      <ProfileTabHeader
        profile={{ user: { name: '林知夏', ...user } as ProfileUser }}
        onOwnPage={nothing}
        onMembership={nothing}
        onFollowing={nothing}
        onFollowers={nothing}
        onVisitors={nothing}
        onNotMember={nothing}
        onNotVerified={nothing}
      />,
    );
    return [
      screen.queryByRole('img', { name: 'VIP会员' }) ? 'gold' : 'grey',
      screen.queryByText('续费') ? 'runs' : 'offered',
    ];
  };
  // The dates lie so far ahead or back that the day of the test run doesn't matter.
  test.each<[Partial<ProfileUser>, string[]]>([
    [{ is_vip: true, vip_expire_date: '2999-01-01' }, ['gold', 'runs']],
    [{ is_vip: true, vip_expire_date: '2020-01-01' }, ['gold', 'offered']],
    [{ is_vip: false, vip_expire_date: '2999-01-01' }, ['grey', 'runs']],
    [{ is_vip: false }, ['grey', 'offered']],
  ])('the mark follows the flag and the bar the date: %j', (user, expected) => {
    expect(shown(user)).toEqual(expected);
  });
});
