import { Gate, GateCard } from './GateCard';
import type { GateModalProps } from './VipRequiredModal';

interface TipModalContentProps extends Omit<GateModalProps, 'visible'> {
  icon?: number;
  buttonTitle?: string;
}

/** The card of a notice, for a screen that shows it in a layer of its own. */
export function TipModalContent({ onClose, onConfirm, buttonTitle, ...texts }: TipModalContentProps) {
  return (
    <GateCard
      {...texts}
      buttons={[
        { title: '取消', onPress: onClose },
        { title: buttonTitle, onPress: onConfirm },
      ]}
      onClose={onClose}
    />
  );
}

/** A notice with a picture and one way on. */
export function TipModal({ visible, ...content }: TipModalContentProps & { visible: boolean }) {
  return (
    <Gate visible={visible} label={content.title} onRequestClose={content.onClose}>
      <TipModalContent {...content} />
    </Gate>
  );
}
