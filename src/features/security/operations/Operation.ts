import type { ScreenProps } from '@/navigation';

/** Operation that was started on another device, and must be approved on this phone. */
export type Operation = ScreenProps<'/dwQrBiometricVerificationScreen'>['verificationModel'];

const PAYMENT = 0;
export const WITHDRAWAL = 1;
export const RED_PACKET = 2;

export const isKnownOperation = ({ operationType }: Operation) =>
  operationType === PAYMENT || operationType === WITHDRAWAL || operationType === RED_PACKET;

/**
 * Returns whether the user can see what they would approve: the type of the operation, the fee (the
 * exchange calls it `free`) and the recipient. Red packets have neither fee nor recipient.
 */
export function canBeApproved(operation: Operation): boolean {
  const { operationType, free, linkAddr, paymentAccount } = operation;
  if (operationType === RED_PACKET) return true;
  const target = operationType === WITHDRAWAL ? linkAddr : paymentAccount;
  return isKnownOperation(operation) && free !== null && Boolean(target);
}
