/*
 * Shows a label and a bar for one running upload, computed from the props alone. The same bar
 * serves two phases, compressing and uploading, which differ in their wording.
 */
import { StyleSheet, Text, View } from 'react-native';
import { palette, themeConstants } from '../../theme';

interface UploadProgressProps {
  /** From 0 to 1. If undefined, nothing is shown. */
  progress?: number;
  /** True while the files are being compressed before the upload. */
  compressing?: boolean;
}

/** The progress of uploading a form's files. */
export function UploadProgress({ progress, compressing }: UploadProgressProps) {
  // Tests for undefined, because 0 is a valid progress and must show an empty bar.
  if (progress === undefined) return null;
  // Label, bar and screen reader value share this rounded number. From 0.995 on it is 100, and the
  // label then says that the form is being submitted. While compressing, 100 keeps the compressing
  // label, because the upload is still to come.
  const percent = Math.round(progress * 100);
  const action = compressing ? '压缩' : '上传';
  return (
    <View
      role="progressbar"
      aria-label={`${action}进度`}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent}
      style={styles.block}
    >
      <Text style={styles.text}>
        {percent < 100 || compressing ? `正在${action} ${percent}%` : '上传完成，正在提交'}
      </Text>
      <View style={styles.track}>
        <View style={[styles.sent, { width: `${percent}%` }]} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { width: 260, marginTop: 30, marginBottom: -20, alignSelf: 'center' },
  text: { fontSize: 12, lineHeight: 16, color: palette.caption, textAlign: 'center' },
  track: {
    height: 4,
    marginTop: 6,
    borderRadius: 2,
    overflow: 'hidden',
    backgroundColor: themeConstants.TAG_BACK_COLOR,
  },
  sent: { height: 4, borderRadius: 2, backgroundColor: themeConstants.MAIN_COLOR },
});
