/*
 * Combines a withdrawal with what came back from sending it into arguments for the result page.
 */
import { namedPayee, sentKind } from '@/data/addressBook';
import type { PageArguments } from '@/navigation';
import { serverNowMs } from '@/net/http';
import type { SentWithdrawal } from '../confirm/sendWithdrawal';
import type { Withdrawal } from '../Withdrawal';

type Result = PageArguments<'/dwWithdrawSuccessScreen'>;

/** What is known of it until the exchange has told more. */
export function resultOf(
  withdrawal: Withdrawal,
  sent: SentWithdrawal,
): Partial<Result> & Pick<Result, 'recordType' | 'coin' | 'amount'> {
  const { kind, coin, amount, fee } = withdrawal;
  // These fields apply to both kinds of withdrawal. A missing id or status becomes null, and
  // milliseconds are rounded down to seconds, so 1999 ms gives 1.
  const shared = {
    recordType: kind,
    coin,
    amount,
    fee,
    orderId: sent.id ?? null,
    status: sent.kind === 'placed' ? (sent.data?.status ?? null) : null,
    createdAtTime: Math.floor(serverNowMs() / 1000),
  };
  if (kind === 'chain') {
    const { address, memo, network } = withdrawal;
    return { ...shared, address, memo, displayChainName: network.mainChainName };
  }
  // The early return above leaves only withdrawals to a payee, which are described by account, uid
  // and remark instead of an address.
  const { contact, uid, remark } = withdrawal;
  return {
    ...shared,
    toAccount: namedPayee(contact),
    toUid: uid,
    accountType: sentKind(contact.kind),
    remark,
  };
}
