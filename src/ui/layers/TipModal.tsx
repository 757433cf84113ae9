/*
 * Fills a `GateCard` with a cancel and a confirm button. Cancel, the close button and Back all
 * call `onClose`; confirming calls only `onConfirm`, so the owner must change `visible` itself.
 */
import { Gate, GateCard } from './GateCard';
import type { GateModalProps } from './VipRequiredModal';

interface TipModalProps extends GateModalProps {
  icon?: number;
  buttonTitle?: string;
}

/** A notice with a picture and one button. */
export function TipModal({ visible, onClose, onConfirm, buttonTitle, ...texts }: TipModalProps) {
  return (
    <Gate visible={visible} label={texts.title} onRequestClose={onClose}>
      <GateCard
        {...texts}
        buttons={[
          { title: '取消', onPress: onClose },
          { title: buttonTitle, onPress: onConfirm },
        ]}
        onClose={onClose}
      />
    </Gate>
  );
}
