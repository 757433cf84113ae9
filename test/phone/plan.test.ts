/*
 * Follows a PDF into the app on two ways: picked from the phone's files, and handed over by
 * another app. The first also changes who may read it.
 */
import { chooses, end, open, openWith, press, see, startAs, startService } from './journey';

test('a member adds a business plan to a project and decides who reads it', async () => {
  await startService();
  await startAs('13800000001');
  open('ComposeIdea');
  await press('商业BP 待上传');
  await press('上传商业计划书');
  chooses('plans/pai-chan-zhu-shou.pdf');
  await press('选择本机的 PDF 文件');
  await press('修改');
  await press('更改查看权限');
  await press('全部可见');
  await see('查看权限：全部可见');
  await press('确认上传');
  await see('商业计划书已上传');
  await see('商业BP pai-chan-zhu-shou.pdf');
});

test('a plan comes from another app, also when no page is open that takes it', async () => {
  await startService();
  await startAs('13800000001');
  // Opens the upload page directly, with an empty function in place of the caller that would
  // receive the plan.
  open('BPUpload', { callBack() {} });
  await see('上传商业计划书');
  await openWith('plans/pai-chan-zhu-shou.pdf');
  await see('pai-chan-zhu-shou.pdf');
  await press('确认上传');
  await see('商业计划书已上传');

  // After a new start no upload page is open, so the app must explain what to do.
  end();
  await openWith('plans/pai-chan-zhu-shou.pdf');
  await see('请先打开要上传商业计划书的页面，再把文件交给 Kinmora');
});
