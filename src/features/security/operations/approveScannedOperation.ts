import { anything, toNumericId } from '@/lib/read';
import { post } from '@/net/http';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { showToast } from '@/ui-kit/Toast/showToast';
import { SIGNED_IN_USER, verifyWithPasskey } from '@/views/security/passkeys';
import { sendAndShowOutcome, type Verification } from '@/views/sending';
import { approvedOperationLookUp } from './approval.lookUp';
import type { Operation } from './Operation';

const QR_TEXT_PREFIX = 'biometric_verification_';
const PATH = '/customer/api/user/passkey/result';

/** Returns the fields that identify the operation and the user. */
const identifiersOf = (scannedText: string) => ({
  uid: toNumericId(currentSession().uid ?? '0'),
  scanAuthId: scannedText.startsWith(QR_TEXT_PREFIX)
    ? scannedText.slice(QR_TEXT_PREFIX.length)
    : scannedText,
});

/** Verifies the user with a passkey. There is no alternative. */
const verifyByPasskey: Verification = async (send) => {
  const isStillHere = createStillHereCheck();
  const { data: token } = await verifyWithPasskey(SIGNED_IN_USER);
  // If the user left after using the passkey, `send` tells them that nothing was sent. If they left
  // earlier, they weren't asked for it, and need no message.
  if (token) await send({ passKeyToken: token, token });
  else if (isStillHere()) showToast(l10nTranslate('assets_dwQrVerificationFailed'));
};

/**
 * Approves an operation that was started on another device, after verification with a passkey.
 * Returns whether the page can close: the approval went through, or its outcome is unknown.
 */
export async function approveScannedOperation(
  operation: Operation,
  scannedText: string,
): Promise<boolean> {
  const outcome = await sendAndShowOutcome(
    {
      key: 'scannedOperation',
      path: PATH,
      body: { authResult: true, authType: 0, ...identifiersOf(scannedText) },
      read: anything,
      lookUp: approvedOperationLookUp(operation),
      verification: verifyByPasskey,
    },
    { placed: l10nTranslate('assets_dwQrVerificationSuccess') },
  );
  return outcome?.kind === 'placed' || outcome?.kind === 'unknown';
}

export const declineScannedOperation = (scannedText: string) =>
  post(PATH, {
    body: { authResult: false, authType: 1, ...identifiersOf(scannedText) },
    read: anything,
  });
