import type { PageArguments } from '@/navigation';

export type Operation = PageArguments<'/dwQrBiometricVerificationScreen'>['verificationModel'];

const PAYMENT = 0;
export const WITHDRAWAL = 1;
export const RED_PACKET = 2;

/** What isn't known here can't be shown, and nobody agrees to what they can't see. */
export const isKnown = ({ operationType }: Operation) =>
  operationType === PAYMENT || operationType === WITHDRAWAL || operationType === RED_PACKET;
