import elite from '../../image/modal_elite.png';
import { Gate, GateCard } from './GateCard';

export interface GateModalProps {
  visible: boolean;
  onClose?: () => void;
  /** The way to what the member lacks; the screen closes the gate and opens it. */
  onConfirm?: () => void;
  title?: string;
  description?: string;
}

/** The action needs a membership. */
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
