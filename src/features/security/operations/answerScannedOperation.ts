import { anything, sentId } from '@/lib/read';
import { post } from '@/net/http';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { showToast } from '@/ui-kit/Toast/showToast';
import { provePasskey } from '@/views/security/passkeys';
import { type Proof, sendAndTell } from '@/views/sending';
import { findApproved } from './approval.lookUp';
import type { Operation } from './Operation';

const PREFIX = 'biometric_verification_';
const PATH = '/customer/api/user/passkey/result';

/** Which operation it is, and whose. */
const about = (scanned: string) => ({
  uid: sentId(currentSession().uid ?? '0'),
  scanAuthId: scanned.startsWith(PREFIX) ? scanned.slice(PREFIX.length) : scanned,
});

/** A passkey, and nothing else. */
const proveByFinger: Proof = async (send) => {
  const isHere = watchPlace();
  const { data: token } = await provePasskey(null);
  // Who has gone since he gave his finger reads that nothing was sent; before, he was asked for none.
  if (token) await send({ passKeyToken: token, token });
  else if (isHere()) showToast(l10nTranslate('assets_dwQrVerificationFailed'));
};

/**
 * Agrees with a passkey to what was begun on another device, and lets the money go. Answers whether
 * this page is done with it.
 */
export async function approveScannedOperation(
  operation: Operation,
  scanned: string,
): Promise<boolean> {
  const outcome = await sendAndTell(
    {
      key: 'scannedOperation',
      path: PATH,
      body: { authResult: true, authType: 0, ...about(scanned) },
      read: anything,
      find: findApproved(operation),
      proof: proveByFinger,
    },
    { placed: l10nTranslate('assets_dwQrVerificationSuccess') },
  );
  return outcome?.kind === 'placed' || outcome?.kind === 'unknown';
}

export const declineScannedOperation = (scanned: string) =>
  post(PATH, {
    body: { authResult: false, authType: 1, ...about(scanned) },
    read: anything,
  });
