import { Decimal } from '@/lib/decimal';
import { allowanceInCoin, isRefunded, withdrawnWithinDay } from '@/lib/withdrawals';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { optionalText } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { pricesAt } from '../../ledger/prices';
import { ZERO } from '../../ledger/sumOf';
import { TETHER } from '../../markets/coins';
import { isMeantAsMaximum } from '../../markets/priceTolerance';
import { hasPassedIdentity, IDENTITY_EXTRA_LIMIT_USDT, mayDeposit } from '../identity/identityOf';
import { hasHighestLevel, levelOf } from '../membership/levels';
import { type OutgoingPayment, outgoingPaymentsOf } from './outgoingPayments';

function totalAllowance(exchange: Exchange, account: Account): Decimal {
  const { withdrawAmount } = levelOf(exchange, account);
  const extraLimit = hasPassedIdentity(exchange, account) ? IDENTITY_EXTRA_LIMIT_USDT : 0;
  return new Decimal(withdrawAmount).plus(extraLimit);
}

const countedPayments = (exchange: Exchange, account: Account): readonly OutgoingPayment[] =>
  outgoingPaymentsOf(exchange, account).filter(({ status }) => !isRefunded(status));

const withdrawnToday = (exchange: Exchange, account: Account) =>
  withdrawnWithinDay(countedPayments(exchange, account), exchange.now());

export const withdrawnWithoutVerification = (exchange: Exchange, account: Account) =>
  withdrawnWithinDay(
    countedPayments(exchange, account).filter(({ wasVerified }) => !wasVerified),
    exchange.now(),
  );

/**
 * Refuses a withdrawal that exceeds the remaining allowance. For coins other than USDT, accepts up
 * to 1 % more: the price may have risen since the user entered the maximum.
 */
export function checkAllowance(exchange: Exchange, account: Account, coin: string, value: Decimal) {
  const remaining = totalAllowance(exchange, account).minus(withdrawnToday(exchange, account));
  const isMaximum = coin !== TETHER.name && isMeantAsMaximum(value, remaining);
  if (value.gt(remaining) && !isMaximum) throw refusals.allowanceUsedUp();
}

/** `POST …/sumsub/get_equity {"symbol": "BTC"}`: returns the daily allowance in this coin. */
export function dailyAllowance({ exchange, account, body }: SignedInCall) {
  const symbol = (optionalText(body, 'symbol') ?? 'USDT').toUpperCase();
  const price = pricesAt(exchange, exchange.now())(symbol);
  const { total, remaining } = price.gt(0)
    ? allowanceInCoin(totalAllowance(exchange, account), withdrawnToday(exchange, account), price)
    : { total: ZERO, remaining: ZERO };
  const isPassed = hasPassedIdentity(exchange, account);
  return {
    depositStatus: mayDeposit(exchange, account) ? 2 : 1,
    status: isPassed ? 1 : 0,
    isPass: isPassed ? 1 : 0,
    unlimitedUseAmount: false,
    withdrawAmount: total.toString(),
    canUseAmount: remaining.toString(),
    maxVipLevel: hasHighestLevel(exchange, account),
    kycRewardWithdrawalQuota: IDENTITY_EXTRA_LIMIT_USDT,
  };
}
