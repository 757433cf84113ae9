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

/** The row that opens a wheel picker; `PickerModal` shows the wheels. */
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
          Keyboard.dismiss();
          onPress();
        }}
      />
    </View>
  );
}
