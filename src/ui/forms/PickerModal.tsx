import { type PickerData, pickerWheels } from './pickerWheels';
import { WheelPicker } from './WheelPicker';

interface PickerModalProps<Value extends string | number> {
  visible: boolean;
  pickerData?: PickerData<Value> | null;
  pickerTitle?: string;
  selectedValue?: readonly Value[];
  /** Receives the value of every column. */
  onConfirm: (values: Value[]) => void;
  onCancel: () => void;
}

/** A bottom wheel picker of one column or two linked ones. Without data or a title nothing opens. */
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
