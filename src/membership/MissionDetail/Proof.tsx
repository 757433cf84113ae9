/*
 * Takes a member's screenshot for a task through choosing, uploading and submitting, and shows
 * what became of it. The task from the props decides between a form and a read-only state; local
 * state holds only the new picture and the wish to try again after a refusal. Submitting first
 * uploads the image and then sends its URL with the task's id.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import uploader from '../../image/mission_imageUploader.png';
import rejectedIcon from '../../image/mission_status_rejected.png';
import doneIcon from '../../image/mission_status_success.png';
import pendingIcon from '../../image/myIdea_status_padding.png';
import { ImagePickerManager } from '../../platform/ImagePickerManager';
import { imagePickerConfig } from '../../shell/commonUtils';
import { DropDownHolder } from '../../shell/DropDownHolder';
import { useAppSelector, useSend } from '../../shell/store';
import { fetchDetail, uploadMission } from '../../store/actions/missionActions';
import type { MissionRecord } from '../../store/records/mission';
import { palette, themeConstants } from '../../theme';
import { SubmitButton } from '../../ui/forms/SubmitButton';
import { Uploader } from '../../ui/forms/Uploader';
import { UploadThumbnail } from '../../ui/forms/UploadThumbnail';
import { Picture } from '../../ui/Picture';

/**
 * Has to cover each status a task can have, because the status is used directly as the key.
 * Approved and rewarded share an icon.
 */
const icons = { pending: pendingIcon, rejected: rejectedIcon, approved: doneIcon, rewarded: doneIcon };

/** The screenshot that proves the task: to be chosen, under review or refused. */
export function Proof({ mission }: { mission: MissionRecord }) {
  const { id, status, user_data: sent } = mission;
  const send = useSend();
  const uploading = useAppSelector(({ Mission }) => Mission.uploading);
  const [again, setAgain] = useState(false);
  const [picture, setPicture] = useState<string>();
  // Closed means that something was sent and no new try is open. A rejected task with again set to
  // true is open; if its status then changes to pending, it closes although again is still true.
  const closed = !!sent && !(again && status === 'rejected');

  const choose = () =>
    ImagePickerManager.showImagePicker({ ...imagePickerConfig, allowsEditing: false }, ({ uri }) => {
      // A result without a uri leaves the earlier choice as it was.
      if (uri) setPicture(uri);
    });

  async function submit() {
    if (!picture) return DropDownHolder.showError('', '请先上传截图');
    const { url, error: failure } = await Uploader.uploadImage(picture);
    // Compared with undefined, so that an empty message also counts as a failure and no submission
    // follows without an uploaded image.
    if (failure !== undefined) return DropDownHolder.showError('', failure);
    const { error } = await send(uploadMission(id, { image: url }));
    // The service also refuses a screenshot that it already has, from an earlier try or another window.
    if (error) return void send(fetchDetail(id));
    // Reset after a success, so that a later refusal first shows its description and the button
    // for a new try, not an open form.
    setAgain(false);
    setPicture(undefined);
  }

  return (
    <>
      <UploadThumbnail
        label="截图"
        imageURI={closed ? sent.user_image : picture}
        uploader={uploader}
        closable={!sent}
        imageStyle={styles.picture}
        onPress={closed ? undefined : choose}
        onClose={() => setPicture(undefined)}
      />
      {closed ? (
        <View style={styles.state}>
          {status ? <Picture source={icons[status]} /> : null}
          <Text style={[styles.words, status === 'rejected' && styles.rejected]}>
            {sent.status_description}
          </Text>
        </View>
      ) : (
        <SubmitButton title="确认上传" busy={uploading} style={styles.button} onPress={submit} />
      )}
      {closed && status === 'rejected' ? (
        <SubmitButton title="重新提交" style={styles.button} onPress={() => setAgain(true)} />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  picture: { borderRadius: 8 },
  state: { marginTop: 20, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6 },
  words: { flexShrink: 1, fontSize: 14, lineHeight: 20, color: palette.inkSoft },
  rejected: { color: themeConstants.RED_COLOR },
  button: { marginTop: 25 },
});
