/*
 * Plays both sides of the article editor: the member's presses, and the messages that the editor's
 * web page would send. What the app tells the page is read from the scripts it injects. The order
 * follows a real visit: the page registers its functions and reports that it is ready before any
 * text or picture arrives.
 */
import { back, chooses, open, press, see, shown, startAs, startService, type, until } from './journey';

/** Sends a message of the editor's page. The page runs in a web view, which the tests don't render. */
async function say(type: string, data: unknown) {
  const view = await shown('ViewManagerAdapter_ExpoDomWebViewModule');
  phone.views.tell(view, 'topMessage', { data: JSON.stringify({ type, data }) });
}
const editor = (actionId: string, ...args: string[]) =>
  say('$$native_action', { uid: actionId, actionId, args });
const hears = (words: RegExp) =>
  until(() => phone.device.injected.some((script) => words.test(script)), String(words));
async function openEditor() {
  open('RichCompose');
  await say('$$register_dom_imperative_handle_props', ['setContent', 'insertPictures']);
  await editor('onReady');
}

test('an article gets a picture, is kept as a draft and published', async () => {
  const { world } = await startService();
  await startAs('13800000001');
  const text = '<p>押金要写清楚</p>';
  await openEditor();
  await type('标题', '开店第一年');
  await editor('onChange', text);
  chooses('pictures/photos/cafe.png');
  await editor('onPicture');
  await press('相册');
  // The picker returns a `file:` address, so `http` shows that the page was given a different one.
  await hears(/insertPictures.*http/);

  await back();
  await see('是否要保存？');
  await press('保存');
  await see('搜合伙人');

  await openEditor();
  // The page opened anew, so this text can only come from the draft.
  await hears(/setContent.*押金要写清楚/);
  await editor('onChange', text);
  await press('保存');
  await press('发布');
  await see('文章已发布');
  const { posts } = outside.service('projects/posts') as typeof import('../../service/projects/posts');
  expect(posts(world)[0]).toMatchObject({ text: '开店第一年\n押金要写清楚' });
});
