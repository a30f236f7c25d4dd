import type { CoinBalance } from '@/data/assets/accounts';
import type { CoinNetwork } from '@/data/networks';
import type { Allowance, WithdrawalCosts } from '@/data/withdrawals';
import { tryParseDecimal } from '@/lib/decimal';
import type { WithdrawalTerms } from '@/lib/withdrawals';
import { isLost, RequestError, reasonOf } from '@/net/http';

/** In the exchange's words; a lost answer gives no reason. */
export const refusalOf = (failure: Error | null): string =>
  failure instanceof RequestError && !isLost(failure) ? reasonOf(failure) : '';

const USUAL_DECIMALS = 8;

interface CoinFacts {
  /** What a network or the coin costs; undefined while nobody knows. */
  readonly costs: WithdrawalCosts | undefined;
  /** Of the coin; null without any. */
  readonly precision: number | null | undefined;
}

/** 0 is none. */
const leastOf = (amount: string | null | undefined) => {
  const least = tryParseDecimal(amount);
  return least?.gt(0) ? least : null;
};

export const networkTerms = (
  network: CoinNetwork | null,
  { costs, precision }: CoinFacts,
): WithdrawalTerms => ({
  fee: tryParseDecimal(costs?.defaultFee),
  least: leastOf(network?.withdrawMin || costs?.withdraw_min),
  most: tryParseDecimal(network?.withdrawMax || costs?.withdraw_max),
  decimals: network?.showPrecision ?? precision ?? USUAL_DECIMALS,
});

/** No least amount between users: the exchange has its own. */
export const paymentTerms = (
  balance: CoinBalance | undefined,
  { costs, precision }: CoinFacts,
): WithdrawalTerms => ({
  fee: tryParseDecimal(balance?.innerTransferFee),
  least: null,
  most: tryParseDecimal(costs?.withdraw_max),
  decimals: precision ?? USUAL_DECIMALS,
});

/** What there is, and what is left of the allowance. */
export const meansOf = (balance: CoinBalance | undefined, allowance: Allowance | undefined) => ({
  balance: tryParseDecimal(balance?.normalBalance),
  allowance: allowance?.unlimitedUseAmount
    ? ('unlimited' as const)
    : tryParseDecimal(allowance?.canUseAmount),
});
