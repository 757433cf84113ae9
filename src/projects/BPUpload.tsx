/*
 * Lets a member attach a business plan to a project form. The file arrives through an event, is
 * kept as the page's plan and, once confirmed, is uploaded and handed to the form through
 * callBack, after which the page closes. A plan that already has an address counts as uploaded: it
 * can be read, and a new permission goes to the form at once. The plan can change while an upload
 * runs, so the upload checks a ref before it reports anything.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import pdf from '../image/pdf_file.png';
import nothing from '../image/plan_empty_holder.png';
import { actionSheet, confirm } from '../platform/dialogs';
import { events } from '../platform/events';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { ScreenProps } from '../shell/navigation';
import type { BusinessPlanFile } from '../shell/routeParams';
import { useOnce } from '../shell/useOnce';
import { withPrivateToken } from '../shell/withPrivateToken';
import { palette, themeConstants } from '../theme';
import { Button, ButtonType } from '../ui/Button';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { Uploader } from '../ui/forms/Uploader';
import { useBusy } from '../ui/forms/useBusy';
import { useUnsaved } from '../ui/forms/useUnsaved';
import { Picture } from '../ui/Picture';
import { Touch } from '../ui/Touch';

/**
 * The keys are the stored permissions, the values their labels. The order matters: the action
 * sheet lists the labels, and its index is looked up in KEYS.
 */
const PERMISSIONS = { everyone: '全部可见', investor_only: '仅投资人可见' };
const KEYS = Object.keys(PERMISSIONS) as BusinessPlanFile['permission'][];

/** In megabytes. A file of exactly this size is refused. */
const TOO_LARGE = 10;

/** Adds the business plan to a project's form: a PDF handed over by another app, and who may read it. */
export default function BPUpload({ navigation, route }: ScreenProps<'BPUpload'>) {
  const { callBack, deleteCallBack } = route.params;
  const [plan, setPlan] = useState(route.params.bpFile);
  const uploaded = !!plan?.fileURL;
  /**
   * The plan as it is now. An upload compares with it at its end, since the plan may have been changed or
   * deleted meanwhile, or the page left.
   */
  const latest = useRef(plan);
  // Assigned on every render, so an upload started earlier sees the current plan here, while its
  // own argument stays as it was.
  latest.current = plan;
  const [uploading, run] = useBusy();
  useUnsaved(uploading, navigation, {
    question: '商业计划书还没有上传完，是否放弃上传？',
    stay: '继续上传',
  });

  // A new file replaces the whole plan and starts with the narrower permission. If another file is
  // being uploaded, its path no longer matches and its result is dropped.
  useOnce(() =>
    events.on('KinmoraDidChoosePlanPDF', (file) => setPlan({ ...file, permission: 'investor_only' })),
  );
  useEffect(
    () => () => {
      // With no plan left, the comparison in upload fails, so an upload that ends after the page
      // is gone neither calls back nor navigates.
      latest.current = undefined;
    },
    [],
  );

  async function read() {
    // Before the upload there is no address, and a touch does nothing.
    if (plan?.fileURL) navigation.navigate('PDFViewer', { uri: await withPrivateToken(plan.fileURL) });
  }

  async function upload({ filePath = '', fileSize, fileName }: BusinessPlanFile) {
    // The negated comparison also refuses a size that isn't a number: a missing size becomes NaN,
    // and NaN < 10 is false.
    if (!(Number(fileSize) < TOO_LARGE)) return DropDownHolder.showError('', '文件大小不能超过10M');
    const { url, error } = await Uploader.uploadPDF(filePath);
    // Comes before both messages, so an abandoned upload reports neither success nor failure.
    if (latest.current?.filePath !== filePath) return;
    // Read after the upload, so a permission changed while it ran is the one handed over.
    const { permission } = latest.current;
    if (!url) return DropDownHolder.showError('', error ?? '');
    DropDownHolder.showSuccess('', '商业计划书已上传');
    callBack({ fileURL: url, fileName, permission });
    navigation.goBack();
  }

  function submit() {
    const choose = () => navigation.navigate('UploadExample');
    // Without a plan the button leads to the example page; with a local file it uploads; with an
    // uploaded plan it asks first and then leads to the example page too.
    if (!plan) return choose();
    if (!uploaded) return run(() => upload(plan));
    confirm('当前项目已有商业计划书，是否确认要重新覆盖？', '确定', choose);
  }

  function changePermission(from: BusinessPlanFile) {
    const options = [...Object.values(PERMISSIONS), '取消'];
    actionSheet({ title: '查看权限', options, cancelButtonIndex: 2 }, (index) => {
      const permission = KEYS[index];
      // Cancel has index 2, one past the two keys, so it finds no permission and changes nothing.
      if (!permission) return;
      const changed = { ...from, permission };
      setPlan(changed);
      // Before the upload the change stays on this page and reaches the form with the finished
      // upload.
      if (!uploaded) return;
      callBack(changed);
      navigation.goBack();
    });
  }

  // The page stays open and shows the empty picture. Clearing the plan also makes a running upload
  // discard its result.
  function remove() {
    deleteCallBack?.();
    setPlan(undefined);
  }

  const openMore = (from: BusinessPlanFile) =>
    actionSheet(
      {
        title: '更多操作',
        options: ['更改查看权限', '删除', '取消'],
        cancelButtonIndex: 2,
        destructiveButtonIndex: 1,
      },
      (index) => {
        if (index === 0) changePermission(from);
        if (index === 1) confirm('确定删除该商业计划书？', '确定', remove, { destructive: true });
      },
    );

  return (
    <View style={styles.page}>
      {plan ? (
        <View style={styles.row}>
          <Touch style={styles.plan} onPress={read}>
            <Picture source={pdf} />
            <View style={styles.texts}>
              <Text numberOfLines={1} style={styles.name}>
                {plan.fileName}
              </Text>
              <Text style={styles.fact}>{`上传状态：${uploaded ? '已上传' : '待上传'}`}</Text>
              <Text style={styles.fact}>{`查看权限：${PERMISSIONS[plan.permission] ?? ''}`}</Text>
            </View>
          </Touch>
          <Button type={ButtonType.ghost} title="修改" onPress={() => openMore(plan)} />
        </View>
      ) : (
        <View style={styles.empty}>
          <Picture source={nothing} />
        </View>
      )}
      <SubmitButton
        title={uploaded ? '重新上传' : plan ? '确认上传' : '上传商业计划书'}
        style={styles.submit}
        onPress={submit}
      />
    </View>
  );
}

const { MINITEXT_FONT, TEXT_COLOR, TEXT_FONT, WHITE_COLOR } = themeConstants;
const styles = StyleSheet.create({
  page: { flex: 1, justifyContent: 'space-between', backgroundColor: WHITE_COLOR },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, padding: 15 },
  plan: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1, gap: 1 },
  name: { fontSize: TEXT_FONT, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  fact: { fontSize: MINITEXT_FONT, lineHeight: 18, color: palette.inkSoft },
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  submit: { marginBottom: 40 },
});
