import { parseDateTime } from '../../shell/commonUtils';
import { eventTimeWheels, nextQuarter } from './eventTime';
import { WheelPicker } from './WheelPicker';

interface EventTimePickerProps {
  visible: boolean;
  pickerTitle?: string;
  /** Year-month-day hour:minute. */
  defaultDate?: string;
  /** Receives year, month, day, "时间", hour and minute. */
  onConfirm: (values: string[]) => void;
  onCancel: () => void;
}

/** Date and time of an event, to the quarter of an hour. */
export function EventTimePicker({
  visible,
  pickerTitle,
  defaultDate,
  onConfirm,
  onCancel,
}: EventTimePickerProps) {
  if (!pickerTitle) return null;
  return (
    <WheelPicker
      visible={visible}
      title={pickerTitle}
      arrange={(turned = defaultDate ? parseDateTime(defaultDate) : nextQuarter()) => eventTimeWheels(turned)}
      onConfirm={onConfirm}
      onCancel={onCancel}
    />
  );
}
