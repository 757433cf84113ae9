/*
 * Supplies the actions behind the buttons of a member's own listing. The hook binds `navigation`
 * and `send` once, and the function it returns is then called with a record to get handlers for
 * that listing. Changes on the server go through `send`, while the video upload leads either to a
 * page of the app or to a link for use on a computer.
 */
import { clipboard } from '../../platform/clipboard';
import { actionSheet, alert, confirm } from '../../platform/dialogs';
import { ImagePickerManager } from '../../platform/ImagePickerManager';
import { KMNativeBridge } from '../../platform/KMNativeBridge';
import { openURL } from '../../platform/links';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { Navigation } from '../../shell/navigation';
import { useSend } from '../../shell/store';
import { removeRecruitVideo, retopRecruit } from '../../store/actions/recruitActions';
import type { MyRecruitRecord } from '../../store/records/recruit';

/** Returns the functions that `RecruitListItem` needs for one of the member's own listings. */
export function useOwnListing(navigation: Navigation) {
  const send = useSend();

  async function lift(id: number) {
    // `send` reports a failure in `error` instead of throwing, so success is announced only
    // without one.
    if (!(await send(retopRecruit(id))).error) DropDownHolder.showSuccess('', '已经成功置顶');
  }

  const uploadFromPhone = (recruitId: number) =>
    ImagePickerManager.launchImageLibrary({ mediaType: 'video', durationLimit: 20 }, (videoDic) => {
      // A result without a file size opens nothing, since `Number(undefined)` is NaN and NaN > 0
      // is false.
      if (Number(videoDic.fileSize) > 0) navigation.navigate('VideoUpload', { videoDic, recruitId });
    });

  return ({ id, action, video, video_upload_url: link = '' }: MyRecruitRecord) => ({
    onButton() {
      // An `action` other than these two makes the button do nothing.
      if (action === 'edit') navigation.navigate('EditRecruit', { recruitId: id });
      if (action === 'lift') lift(id);
    },
    onVideo() {
      if (video) KMNativeBridge.pushToVideoPlayerController(video);
    },
    onVideoDelete: () =>
      confirm('确认要删除？', '删除', () => void send(removeRecruitVideo(id)), { destructive: true }),
    onVideoUpload() {
      // A missing link has become '' above, so it counts as not available and changes both the
      // option's label and its effect.
      const fromComputer = link.startsWith('http');
      const options = ['手机上传(10M以内)', fromComputer ? '电脑上传(推荐)' : '电脑上传（即将开放）', '取消'];
      // The indexes below follow the order of `options`. Index 2, the cancel button, matches no
      // branch.
      actionSheet({ title: '上传项目视频', options, cancelButtonIndex: 2 }, (index) => {
        if (index === 0) uploadFromPhone(id);
        if (index === 1 && fromComputer) offerLink(link);
        if (index === 1 && !fromComputer) alert('', '电脑上传暂时未开放', [{ text: '好的' }]);
      });
    },
  });
}

const offerLink = (link: string) =>
  confirm('上传链接已经复制，可发送至微信打开', '打开微信', async () => {
    // The link is copied before the app is opened, so it can be pasted there, and it is still on
    // the clipboard if opening fails.
    await clipboard.set(link);
    openURL('weixin://').catch(() => DropDownHolder.showInfo('', '没有找到微信，链接已经复制'));
  });
