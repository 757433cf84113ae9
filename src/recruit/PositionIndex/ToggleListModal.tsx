/*
 * Shows a dialog with a row and a switch for each item, and a submit button in the footer. It
 * keeps no state of its own: `isOn` reads a switch's position from the item, and a flick goes out
 * through `onToggle`. The parent has to store that change and pass it back in, or the value given
 * to the switch stays as it was. Closing and submitting are reported in the same way, and the
 * dialog is shown for as long as `visible` says so.
 */
import { StyleSheet, Text, View } from 'react-native';
import { themeConstants } from '../../theme';
import { SubmitButton } from '../../ui/forms/SubmitButton';
import { Toggle } from '../../ui/forms/Toggle';
import { GATE_WIDTH, Gate, GateCard } from '../../ui/layers/GateCard';

interface ToggleListModalProps<Item> {
  visible: boolean;
  title: string;
  description?: string;
  /**
   * Rows appear in this order and are keyed by `id`, so ids have to differ within one list.
   */
  items: readonly Item[];
  titleOf: (item: Item) => string;
  isOn: (item: Item) => boolean;
  /**
   * The item is the one last rendered, so its own fields still hold the state before the flick.
   */
  onToggle: (item: Item, on: boolean) => void;
  buttonTitle: string;
  buttonDisabled?: boolean;
  onSubmit: () => void;
  onClose: () => void;
}

/** A dialog with a switch for each item. */
export function ToggleListModal<Item extends { id: number }>(props: ToggleListModalProps<Item>) {
  const { items, isOn, onToggle, onClose } = props;
  return (
    <Gate visible={props.visible} label={props.title} onRequestClose={onClose}>
      <GateCard
        title={props.title}
        description={props.description}
        onClose={onClose}
        footer={
          <SubmitButton
            title={props.buttonTitle}
            disabled={props.buttonDisabled}
            style={styles.submit}
            onPress={props.onSubmit}
          />
        }
      >
        <View style={styles.list}>
          {items.map((item, index) => {
            const label = `${index}.${props.titleOf(item)}`;
            return (
              <View key={item.id} style={[styles.row, index > 0 && styles.line]}>
                <Text numberOfLines={2} style={styles.label}>
                  {label}
                </Text>
                <Toggle label={label} value={isOn(item)} onChange={(on) => onToggle(item, on)} />
              </View>
            );
          })}
        </View>
      </GateCard>
    </Gate>
  );
}

/**
 * Reading these below the component works because its body touches `styles` only when it renders,
 * after the whole module has run.
 */
const { DIVISION_BACK_COLOR, TEXT_COLOR, TEXT_FONT } = themeConstants;
/**
 * The button's GATE_WIDTH - 10 matches the rows: their list is GATE_WIDTH wide, with a padding of
 * 5 on either side.
 */
const styles = StyleSheet.create({
  list: { width: GATE_WIDTH, marginTop: 10, paddingHorizontal: 5 },
  row: {
    minHeight: 52,
    paddingVertical: 8,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 15,
  },
  line: { borderTopWidth: 1, borderTopColor: DIVISION_BACK_COLOR },
  label: { flexShrink: 1, fontSize: TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
  submit: { width: GATE_WIDTH - 10, marginBottom: 20 },
});
