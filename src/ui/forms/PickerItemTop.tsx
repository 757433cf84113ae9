/*
 * Shows the chosen value in a tappable `EditCell`. The picker itself belongs to the parent, which
 * opens it in `onPress`.
 */
import { Keyboard, View } from 'react-native';
import { EditCell } from './EditCell';
import { formFieldStyles } from './formFieldStyles';
import { SelectorArrow } from './SelectorArrow';

interface PickerItemTopProps {
  value?: string;
  title: string;
  required?: boolean;
  onPress: () => void;
}

/** A form field that opens a `PickerModal`. */
export function PickerItemTop({ value, title, required, onPress }: PickerItemTopProps) {
  return (
    <View style={formFieldStyles.field}>
      <EditCell
        isSelector
        title={title}
        required={required}
        selectorValue={value}
        config={{ placeholder: '请选择' }}
        rightElement={<SelectorArrow />}
        onChange={() => {
          // A text field elsewhere in the form may still have the focus, and its keyboard would
          // stay open with the picker.
          Keyboard.dismiss();
          onPress();
        }}
      />
    </View>
  );
}
