/*
 * Builds the result page's first content from the withdrawal that was sent and the outcome of
 * sending it.
 */
import { accountTypeOf, fullAccountName } from '@/data/addressBook';
import type { ScreenProps } from '@/navigation';
import { serverNowMs } from '@/net/http';
import type { WithdrawalOutcome } from '../confirm/sendWithdrawal';
import type { Withdrawal } from '../Withdrawal';

type Result = ScreenProps<'/dwWithdrawSuccessScreen'>;

/** Returns what the result page shows until the exchange's record is loaded. */
export function initialResultOf(
  withdrawal: Withdrawal,
  outcome: WithdrawalOutcome,
): Partial<Result> & Pick<Result, 'recordType' | 'coin' | 'amount'> {
  const { kind, coin, amount, fee } = withdrawal;
  // Only a placed withdrawal can have a status; otherwise it is null. The time is the server's,
  // cut to whole seconds: 1700000000999 ms gives 1700000000.
  const shared = {
    recordType: kind,
    coin,
    amount,
    fee,
    orderId: outcome.id ?? null,
    status: outcome.kind === 'placed' ? (outcome.data?.status ?? null) : null,
    createdAtTime: Math.floor(serverNowMs() / 1000),
  };
  if (kind === 'chain') {
    const { address, memo, network } = withdrawal;
    return { ...shared, address, memo, displayChainName: network.mainChainName };
  }
  // Only withdrawals to a payee get here, so the contact fields exist. They have no chain name,
  // address or memo to show.
  const { contact, uid, remark } = withdrawal;
  return {
    ...shared,
    toAccount: fullAccountName(contact),
    toUid: uid,
    accountType: accountTypeOf(contact.kind),
    remark,
  };
}
