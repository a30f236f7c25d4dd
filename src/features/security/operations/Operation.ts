import type { PageArguments } from '@/navigation';

export type Operation = PageArguments<'/dwQrBiometricVerificationScreen'>['verificationModel'];

const PAYMENT = 0;
export const WITHDRAWAL = 1;
export const RED_PACKET = 2;

export const isKnown = ({ operationType }: Operation) =>
  operationType === PAYMENT || operationType === WITHDRAWAL || operationType === RED_PACKET;

/**
 * Nobody agrees to what they can't see: what isn't known here, a fee that isn't told, or money that goes who
 * knows where. A packet has neither.
 */
export function canBeApproved(operation: Operation): boolean {
  const { operationType, free, linkAddr, paymentAccount } = operation;
  if (operationType === RED_PACKET) return true;
  const target = operationType === WITHDRAWAL ? linkAddr : paymentAccount;
  return isKnown(operation) && free !== null && Boolean(target);
}
