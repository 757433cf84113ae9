import { type PickerData, pickerWheels } from './pickerWheels';
import { WheelPicker } from './WheelPicker';

interface PickerModalProps<Value extends string | number> {
  visible: boolean;
  pickerData?: PickerData<Value> | null;
  pickerTitle?: string;
  selectedValue?: readonly Value[];
  /** Called with the value of every column. */
  onConfirm: (values: Value[]) => void;
  onCancel: () => void;
}

/** A picker with one column or two dependent ones. It doesn't open without data or a title. */
export function PickerModal<Value extends string | number = string>({
  visible,
  pickerData,
  pickerTitle,
  selectedValue,
  onConfirm,
  onCancel,
}: PickerModalProps<Value>) {
  if (!pickerData?.length || !pickerTitle) return null;
  return (
    <WheelPicker<Value>
      visible={visible}
      title={pickerTitle}
      arrange={(turned = selectedValue) => pickerWheels(pickerData, turned)}
      onConfirm={onConfirm}
      onCancel={onCancel}
    />
  );
}
