import { StyleSheet } from 'react-native';
import { SubmitButton } from './SubmitButton';

interface SaveOrDeleteProps {
  title: string;
  saving: boolean;
  deleting: boolean;
  onSave: () => unknown;
  /** Missing for something new, which can't be deleted. */
  onDelete?: () => unknown;
}

/** The buttons at the end of a form that also deletes its record. While one of them works, the other one waits. */
export const SaveOrDelete = ({ title, saving, deleting, onSave, onDelete }: SaveOrDeleteProps) => (
  <>
    <SubmitButton title={title} busy={saving} disabled={deleting} style={styles.save} onPress={onSave} />
    {onDelete ? (
      <SubmitButton
        outlined
        title="删除"
        busy={deleting}
        disabled={saving}
        style={styles.remove}
        onPress={onDelete}
      />
    ) : null}
  </>
);

const styles = StyleSheet.create({
  save: { marginTop: 40 },
  remove: { marginTop: 15 },
});
