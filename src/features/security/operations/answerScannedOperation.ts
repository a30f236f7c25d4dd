import { fetchPayments } from '@/data/records/payments';
import { toDecimalOrZero } from '@/lib/decimal';
import { anything } from '@/lib/read';
import { push } from '@/navigation';
import { post, serverNowMs } from '@/net/http';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { provePasskey } from '@/views/security/passkeys';
import { sendAndTell } from '@/views/sending';
import { type Operation, RED_PACKET, WITHDRAWAL } from './Operation';

const PREFIX = 'biometric_verification_';
const PATH = '/customer/api/user/passkey/result';

/** Which operation it is, and whose. */
const about = (scanned: string) => ({
  uid: Number(currentSession().uid) || 0,
  scanAuthId: scanned.startsWith(PREFIX) ? scanned.slice(PREFIX.length) : scanned,
});

const SECOND = 1000;
const A_WHILE = 60 * SECOND;

const channelOf = ({ operationType }: Operation) =>
  operationType === WITHDRAWAL ? 'chain' : 'internal';

/** What has left since then, in this sum. */
async function findPayments(operation: Operation, since: number): Promise<string[]> {
  const range = { start: new Date(since - SECOND), end: new Date(serverNowMs() + A_WHILE) };
  const coin = operation.symbol ?? '';
  const channel = channelOf(operation);
  const items = await fetchPayments({ way: 'withdraw', channel, coin, ...range });
  return items
    .filter(({ createdAtTime }) => (createdAtTime ?? 0) * SECOND >= since - SECOND)
    .filter(({ amount }) => toDecimalOrZero(amount).eq(toDecimalOrZero(operation.amount)))
    .map(({ id }) => id);
}

/**
 * Agrees with a passkey to what was begun on another device, and lets the money go. Answers whether
 * this page is done with it; without a passkey nothing is said there.
 */
export async function approveScannedOperation(
  operation: Operation,
  scanned: string,
): Promise<boolean | 'noProof'> {
  const { data: token } = await provePasskey(null);
  if (!token) return 'noProof';
  const { amount, symbol, operationType } = operation;
  const outcome = await sendAndTell(
    {
      key: 'scannedOperation',
      path: PATH,
      body: { authResult: true, authType: 0, passKeyToken: token, token, ...about(scanned) },
      read: anything,
      alike: `${channelOf(operation)} ${amount} ${symbol}`,
      find: operationType === RED_PACKET ? null : (since) => findPayments(operation, since),
    },
    {
      placed: l10nTranslate('assets_dwQrVerificationSuccess'),
      openRecords: () =>
        push('/dwRecordsScreen', {
          type: 'withdraw',
          initialIndex: operationType === WITHDRAWAL ? 0 : 1,
        }),
    },
  );
  return outcome?.kind === 'placed' || outcome?.kind === 'unknown';
}

export const declineScannedOperation = (scanned: string) =>
  post(PATH, {
    body: { authResult: false, authType: 1, ...about(scanned) },
    read: anything,
  });
