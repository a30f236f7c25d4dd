import type { PageArguments } from '@/navigation';

export type Operation = PageArguments<'/dwQrBiometricVerificationScreen'>['verificationModel'];

const PAYMENT = 0;
export const WITHDRAWAL = 1;
export const RED_PACKET = 2;

export const isKnown = ({ operationType }: Operation) =>
  operationType === PAYMENT || operationType === WITHDRAWAL || operationType === RED_PACKET;

/** What isn't known here can't be shown, and nobody agrees to what they can't see. A packet has no fee. */
export const canBeApproved = (operation: Operation) =>
  isKnown(operation) && (operation.operationType === RED_PACKET || operation.free !== null);
