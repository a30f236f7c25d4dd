import { toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import {
  decimalZeroIfMissing,
  lenientList,
  looseDecimalOrNull,
  type Reader,
  rateOrZero,
  record,
  textOrEmpty,
} from '@/lib/read';

/** Futures account for one margin coin, with the exchange's field names. */
export interface FuturesAccount {
  /** Margin coin. */
  readonly symbol: string;
  readonly coinFullName: string;
  /** Available amount, including bonuses, which can't be transferred out. */
  readonly availableAmount: string | null;
  readonly availableForOpen: string | null;
  /** Balance without the margins of isolated positions. */
  readonly accountNormal: string | null;
  readonly availableBonus: string | null;
  readonly canUseAmount: string | null;
  readonly walletBalance: string | null;
  readonly walletBalanceForDisplay: string | null;
  readonly totalAmount: string | null;
  readonly totalMargin: string | null;
  readonly totalMarginRate: string | null;
  readonly isolateMargin: string | null;
  readonly unRealizedAmount: string | null;
  readonly realizedAmount: string | null;
  readonly lockAmount: string | null;
  readonly principal: string | null;
  readonly occupiedAmount: string | null;
  readonly superTrialUnbookedAmount: string | null;
}

export interface FuturesAssets {
  readonly accountList: readonly FuturesAccount[];
  readonly todayProfitLoss: string | null;
  readonly todayProfitLossRate: string | null;
}

/** Reads an empty text as null, so that callers use another amount or zero instead. */
const amountOrNull: Reader<string | null> = (value) => looseDecimalOrNull(value) || null;

const readFields = record<FuturesAccount>({
  symbol: textOrEmpty,
  coinFullName: textOrEmpty,
  availableAmount: amountOrNull,
  availableForOpen: amountOrNull,
  accountNormal: amountOrNull,
  availableBonus: amountOrNull,
  canUseAmount: amountOrNull,
  walletBalance: amountOrNull,
  walletBalanceForDisplay: amountOrNull,
  totalAmount: amountOrNull,
  totalMargin: amountOrNull,
  totalMarginRate: amountOrNull,
  isolateMargin: amountOrNull,
  unRealizedAmount: amountOrNull,
  realizedAmount: amountOrNull,
  lockAmount: amountOrNull,
  principal: amountOrNull,
  occupiedAmount: amountOrNull,
  superTrialUnbookedAmount: amountOrNull,
});

/**
 * Calculates `accountNormal`, the balance that backs cross positions, if the exchange doesn't send
 * it. Otherwise these positions would seem to have no margin.
 */
const readFuturesAccount: Reader<FuturesAccount> = (value) => {
  const { accountNormal, ...account } = readFields(value);
  const balance = tryParseDecimal(account.walletBalance);
  const crossBalance = balance?.minus(toDecimalOrZero(account.isolateMargin)).toString() ?? null;
  return { ...account, accountNormal: accountNormal ?? crossBalance };
};

export const readFuturesAssets = record<FuturesAssets>({
  accountList: lenientList(readFuturesAccount),
  todayProfitLoss: decimalZeroIfMissing,
  todayProfitLossRate: rateOrZero,
});

/** Returns the account for a margin coin. If there are several, the last one counts. */
export function futuresAccountOf(
  accounts: readonly FuturesAccount[] | undefined,
  coin: string,
): FuturesAccount | undefined {
  const marginCoin = coin.toUpperCase();
  return accounts?.findLast(({ symbol }) => symbol.toUpperCase() === marginCoin);
}
