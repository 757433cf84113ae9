/*
 * Fills a `GateCard` with a fixed picture, one confirm button and default texts that the owner can
 * replace.
 */
import verification from '../../image/modal_verification.png';
import { Gate, GateCard } from './GateCard';
import type { GateModalProps } from './VipRequiredModal';

/** Says that the action requires real-name verification. */
export function VerificationRequiredModal({
  visible,
  onClose,
  onConfirm,
  title,
  description,
}: GateModalProps) {
  // An empty title also falls back to the default, so the layer's label and the card's heading
  // always have text.
  const heading = title || '您当前还未完成实名认证';
  return (
    <Gate visible={visible} label={heading} onRequestClose={onClose}>
      <GateCard
        title={heading}
        description={description || '请先完成实名认证后再尝试使用本功能'}
        icon={verification}
        buttons={[{ title: '现在认证', onPress: onConfirm }]}
        onClose={onClose}
      />
    </Gate>
  );
}
