import { anything } from '@/lib/read';
import { type ApiResult, post } from '@/net/http';
import { currentSession } from '@/session';
import { provePasskey } from '@/views/passkeys';

const PREFIX = 'biometric_verification_';

/** Which operation it is, and whose. */
const about = (scanned: string) => ({
  uid: Number(currentSession().uid) || 0,
  scanAuthId: scanned.startsWith(PREFIX) ? scanned.slice(PREFIX.length) : scanned,
});

const report = (body: object) =>
  post('/customer/api/user/passkey/result', { body: { ...body }, read: anything });

/** Agrees with a passkey to what was begun on another device; without one, nothing is said there. */
export async function approveScannedOperation(
  scanned: string,
): Promise<ApiResult<unknown> | 'noProof'> {
  const { data: token } = await provePasskey(null);
  if (!token) return 'noProof';
  return report({ authResult: true, authType: 0, passKeyToken: token, token, ...about(scanned) });
}

export const declineScannedOperation = (scanned: string) =>
  report({ authResult: false, authType: 1, ...about(scanned) });
