import type { CoinBalance } from '@/data/assets/accounts';
import type { CoinNetwork } from '@/data/networks';
import type { Allowance, WithdrawalCosts } from '@/data/withdrawals';
import { tryParseDecimal } from '@/lib/decimal';
import type { WithdrawalTerms } from '@/lib/withdrawals';
import { failureMessageOf, isNetworkOrServerError, RequestError } from '@/net/http';

/** Returns the exchange's reason for refusing a request. Empty if there was no response. */
export const refusalMessageOf = (failure: Error | null): string =>
  failure instanceof RequestError && !isNetworkOrServerError(failure)
    ? failureMessageOf(failure)
    : '';

const DEFAULT_DECIMALS = 8;

interface CostsAndPrecision {
  /** Fee and limits of a network or coin. Undefined until they are loaded. */
  readonly costs: WithdrawalCosts | undefined;
  /** Decimals of the coin. Null if the exchange sends none. */
  readonly precision: number | null | undefined;
}

/** The exchange sends 0 if there is no minimum. */
const toMinimum = (amount: string | null | undefined) => {
  const minimum = tryParseDecimal(amount);
  return minimum?.gt(0) ? minimum : null;
};

export const networkTerms = (
  network: CoinNetwork | null,
  { costs, precision }: CostsAndPrecision,
): WithdrawalTerms => ({
  fee: tryParseDecimal(costs?.defaultFee),
  minAmount: toMinimum(network?.withdrawMin || costs?.withdraw_min),
  maxAmount: tryParseDecimal(network?.withdrawMax || costs?.withdraw_max),
  decimals: network?.showPrecision ?? precision ?? DEFAULT_DECIMALS,
});

/** The app checks no minimum for payments between users, as the exchange applies its own. */
export const paymentTerms = (
  balance: CoinBalance | undefined,
  { costs, precision }: CostsAndPrecision,
): WithdrawalTerms => ({
  fee: tryParseDecimal(balance?.innerTransferFee),
  minAmount: null,
  maxAmount: tryParseDecimal(costs?.withdraw_max),
  decimals: precision ?? DEFAULT_DECIMALS,
});

/** Returns the available balance, and what remains of the daily limit. */
export const balanceAndAllowance = (
  balance: CoinBalance | undefined,
  allowance: Allowance | undefined,
) => ({
  balance: tryParseDecimal(balance?.normalBalance),
  allowance: allowance?.unlimitedUseAmount
    ? ('unlimited' as const)
    : tryParseDecimal(allowance?.canUseAmount),
});
