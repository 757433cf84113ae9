import elite from '../../image/modal_elite.png';
import { Gate, GateCard } from './GateCard';

export interface GateModalProps {
  visible: boolean;
  onClose?: () => void;
  /** Called by the button. The screen then closes the dialog and opens the page that offers what is missing. */
  onConfirm?: () => void;
  title?: string;
  description?: string;
}

/** Says that the action requires a membership. */
export function VipRequiredModal({ visible, onClose, onConfirm, title, description }: GateModalProps) {
  const heading = title || '您当前还未开通VIP';
  return (
    <Gate visible={visible} label={heading} onRequestClose={onClose}>
      <GateCard
        title={heading}
        description={description || '请先升级或续费后再尝试使用本功能'}
        icon={elite}
        buttons={[
          { title: '取消', onPress: onClose },
          { title: '查看会员权益', onPress: onConfirm },
        ]}
        onClose={onClose}
      />
    </Gate>
  );
}
