import type { Locator, Page } from '@playwright/test';
import type { Bench } from './main';
import { onStage, type Stage, tap } from './stage';
import { median, type Row } from './table';

const ROUNDS = 7;

interface Step {
  what: string;
  /** The name of the tab or button to tap. After a button, the test goes back. */
  tab?: string;
  button?: string | RegExp;
  /** A text that only the opened screen contains. */
  shows: string;
}

/** The most used screens, in an order that can be walked through. */
const steps: Step[] = [
  { what: 'Partner', button: /^熊志远/, shows: '熊志远的主页' },
  { what: 'Venue of the AI host', button: '进入智能终端', shows: '你的吧台' },
  { what: 'Partner search', button: '搜合伙人', shows: '热门搜索' },
  { what: 'Moments', button: /^动态/, shows: '干货' },
  { what: 'Clubs', button: /^速配会$/, shows: '已加入' },
  { what: 'Tab of the projects', tab: '项目', shows: '元宇宙' },
  { what: 'Projects that look for partners', tab: '找合伙', shows: '山里送药的无人机' },
  { what: 'Project', button: /^手机拍一圈/, shows: '项目详情' },
  { what: 'Project seen before', button: /^手机拍一圈/, shows: '次浏览' },
  { what: 'Tab of the opportunities', tab: '机会', shows: '限时置顶' },
  { what: 'Tab of the chats', tab: '交流', shows: '查找好友' },
  { what: 'Chat', button: /^叶清和/, shows: '刚才没信号' },
  { what: 'Address book', button: /通讯录/, shows: '好友请求' },
  { what: 'Notices', button: /消息通知/, shows: '认证通过了' },
  { what: 'Speed contacts', button: /极速联系/, shows: '收到的联系' },
  { what: 'Own tab', tab: '我的', shows: '资料完成度' },
  { what: 'Own page', button: /编辑资料/, shows: '最近活跃' },
  { what: 'Verification', button: /^认证中心/, shows: '人已通过认证' },
  { what: 'Membership', button: /续费/, shows: '会员权益' },
  { what: 'Missions', button: /^会员任务/, shows: '待领取' },
  { what: 'Settings', button: '设置', shows: '绑定手机' },
  { what: 'Help', button: '帮助中心', shows: '活动和速配会' },
];

/** Opens a member's first tab and waits until the code of all screens has been loaded. */
export async function firstTab({ origin, phone, service }: Stage): Promise<Page> {
  const page = await (await phone()).newPage();
  await page.goto(`${origin}/?as=${service.world.member('lin-zhixia').phone}&open=Home`);
  await page.waitForLoadState('networkidle');
  return page;
}

/** Walks through the screens and back to the first tab. Returns the results of `press`. */
export async function walk<T>(
  page: Page,
  press: (target: Locator, shows: string) => Promise<T>,
): Promise<T[]> {
  const answers: T[] = [];
  for (const { tab, button, shows } of steps) {
    const target = tab ? page.getByRole('tab', { name: tab }) : page.getByRole('button', { name: button });
    answers.push(await press(target.first(), shows));
    if (button) await page.getByRole('button', { name: '返回', exact: true }).first().click();
  }
  await page.getByRole('tab', { name: '合伙人' }).click();
  return answers;
}

export const taps = (bench: Bench): Promise<Row[]> =>
  onStage(bench, async (stage) => {
    const rounds: number[][] = [];
    for (let round = 0; round < ROUNDS; round++) {
      const page = await firstTab(stage);
      rounds.push(await walk(page, tap));
      await page.context().close();
    }
    return steps.map(({ what }, step) => ({
      what,
      value: median(rounds.map((times) => times[step]!)),
      unit: 'ms',
      limit: 100,
    }));
  });
