/*
 * Proves that a form leaves one record with the latest text when it is sent again after a lost
 * answer. Each entry of the table tells how to open, fill and submit one form and how to read its
 * records from the service's world. One test body serves them all: it submits a text, loses the
 * answer, reconnects, changes a word and submits again.
 */
import type { Page } from '@playwright/test';
import { meetups } from '../service/events/meetups';
import { experiences } from '../service/profile/experiences';
import { comments } from '../service/projects/comments';
import { posts } from '../service/projects/posts';
import { needsOf } from '../service/recruit/needs';
import type { Member, World } from '../service/world';
import { addPicture, choose, photo } from './forms';
import { button, expect, open, test } from './journey';

interface Form {
  name: string;
  /** Opens the form and fills in everything but the text. */
  begin: (page: Page, world: World, me: Member) => Promise<void>;
  /** The field for the text. */
  field: string | RegExp;
  submit: string;
  /**
   * Matched against method and path together, as in "POST /ideas/12/comment". It selects both the
   * request whose answer is lost and the answer that the second attempt waits for.
   */
  path: RegExp;
  /** Opens the form again if it closes at once. */
  reopen?: (page: Page) => Promise<void>;
  /** The texts of all records that the member has created. */
  texts: (world: World, me: Member) => (string | undefined)[];
}

const openComment = (page: Page) => page.getByText('来谈谈你的想法').click();

const forms: Form[] = [
  {
    name: 'a comment',
    async begin(page, world, me) {
      await open(page, me.phone, 'IdeaDetail', { ideaId: world.project('er-shi-fen-zhong').id });
      await openComment(page);
    },
    field: '评论',
    submit: '发表评论',
    path: /POST \/ideas\/\d+\/comment/,
    reopen: openComment,
    // Compares members by identity. Comments of other people become empty arrays, which flatMap
    // removes.
    texts: (world, me) =>
      comments(world)
        .of(world.project('er-shi-fen-zhong').id)
        .flatMap(({ member, text }) => (member === me ? text : [])),
  },
  {
    name: 'a moment',
    async begin(page, _, me) {
      await open(page, me.phone, 'Moments');
      await button(page, '+发布').click();
      await button(page, '写一条经验').click();
    },
    field: /./,
    submit: '提交',
    path: /POST \/moments/,
    texts: (world, me) => posts(world).flatMap(({ by, text }) => (by === me ? text : [])),
  },
  {
    name: 'a need',
    async begin(page, _, me) {
      await open(page, me.phone, 'PositionIndex');
      await button(page, '+发布').click();
      await button(page, '找合伙人').click();
      for (const field of ['想找什么角色', '经验', '回报']) await choose(page, field);
    },
    field: '对他的要求',
    submit: '提交',
    path: /POST \/users\/upload_business_asset/,
    texts: (world, me) => needsOf(world).flatMap(({ owner, text }) => (owner === me ? text : [])),
  },
  {
    name: 'a registration with a picture',
    async begin(page, world, me) {
      await open(page, me.phone, 'ImageEvent', { eventId: world.event('yang-ji-zhi-ye').id });
      await button(page, /立即报名$/).click();
      await addPicture(page, '添加图片', photo('prototype'));
    },
    field: /需要几瓦的电源/,
    submit: '提交',
    path: /PUT \/events\/\d+\/register/,
    // Takes the answer whose question starts with 需要. If there is none, String makes the word
    // "undefined" of it, which the pattern at the end of the test leaves out.
    texts: (world, me) =>
      meetups(world)
        .find(({ id }) => id === world.event('yang-ji-zhi-ye').id)!
        .registrants.flatMap(({ member, answers }) =>
          member === me ? String(answers.find(({ title }) => title.startsWith('需要'))?.answer) : [],
        ),
  },
  {
    name: 'a job',
    async begin(page, _, me) {
      await open(page, me.phone, 'AddEditRole');
      await page.getByRole('textbox', { name: '职位' }).fill('顾问');
      await button(page, '时间 选择开始时间').click();
      await button(page, '确定').click();
    },
    field: '公司',
    submit: '添加',
    path: /POST \/professional_experiences/,
    // Lists the companies of all the member's jobs, including any from before the test; the
    // pattern in the test skips those.
    texts: (world, me) => experiences(world, me).work.map(({ company }) => company),
  },
];

test.describe('after a lost answer, one changed word and another attempt there is one record:', () => {
  for (const { name, begin, field, submit, path, reopen, texts } of forms) {
    test(name, async ({ page, service: { world, faults } }) => {
      const me = world.member('lin-zhixia');
      await begin(page, world, me);
      const text = page.getByRole('textbox', { name: field }).first();
      await text.fill('旧的文字');
      // The service handles the request, but its answer doesn't arrive. The returned function ends
      // this state.
      const reconnect = faults.add({ on: path, loseAnswer: true });
      await button(page, submit).click();
      await expect(page.getByText(/^请检查当前的网络连接/)).toBeVisible();
      // The first text must be stored already, otherwise the second attempt would be the first one
      // for the service and prove nothing.
      expect(texts(world, me)).toContain('旧的文字');
      reconnect();

      await reopen?.(page);
      await text.fill('新的文字');
      // The wait starts before the click, so that a quick answer isn't missed. The texts are read
      // without a retry below, so the answer must have come by then.
      const answered = page.waitForResponse((response) =>
        path.test(`${response.request().method()} ${new URL(response.url()).pathname}`),
      );
      await button(page, submit).click();
      expect((await answered).ok()).toBe(true);
      // The pattern keeps 旧的文字 and 新的文字 and skips other records of the member. A duplicate would
      // give two entries, and an ignored change would give the old text.
      expect(texts(world, me).filter((one) => /^.的文字$/.test(one ?? ''))).toEqual(['新的文字']);
    });
  }
});
