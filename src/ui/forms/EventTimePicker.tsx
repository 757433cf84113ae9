import { parseDateTime } from '../../shell/commonUtils';
import { eventTimeWheels, nextQuarter } from './eventTime';
import { WheelPicker } from './WheelPicker';

interface EventTimePickerProps {
  visible: boolean;
  pickerTitle?: string;
  /** Has the form "year-month-day hour:minute". */
  defaultDate?: string;
  /** Called with year, month, day, "时间", hour and minute. */
  onConfirm: (values: string[]) => void;
  onCancel: () => void;
}

/** Picks the date and time of an event, in steps of 15 minutes. */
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
