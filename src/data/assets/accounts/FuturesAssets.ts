import { toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import {
  decimalOrZero,
  lenientList,
  type Reader,
  rateOrZero,
  record,
  sumOrNull,
  textOrEmpty,
} from '@/lib/read';

/** The futures account of one margin coin, under the exchange's own names. */
export interface FuturesAccount {
  /** The margin coin. */
  readonly symbol: string;
  readonly coinFullName: string;
  /** What can be transferred out, trading bonuses included. */
  readonly availableAmount: string | null;
  readonly availableForOpen: string | null;
  /** The balance without the margins of isolated positions. */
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

/** An empty text says as little as none: another amount may count then, or 0. */
const sentAmount: Reader<string | null> = (value) => sumOrNull(value) || null;

const readFields = record<FuturesAccount>({
  symbol: textOrEmpty,
  coinFullName: textOrEmpty,
  availableAmount: sentAmount,
  availableForOpen: sentAmount,
  accountNormal: sentAmount,
  availableBonus: sentAmount,
  canUseAmount: sentAmount,
  walletBalance: sentAmount,
  walletBalanceForDisplay: sentAmount,
  totalAmount: sentAmount,
  totalMargin: sentAmount,
  totalMarginRate: sentAmount,
  isolateMargin: sentAmount,
  unRealizedAmount: sentAmount,
  realizedAmount: sentAmount,
  lockAmount: sentAmount,
  principal: sentAmount,
  occupiedAmount: sentAmount,
  superTrialUnbookedAmount: sentAmount,
});

/** Not every exchange says what cross positions stand on: without it they would seem lost. */
const readFuturesAccount: Reader<FuturesAccount> = (value) => {
  const { accountNormal, ...account } = readFields(value);
  const balance = tryParseDecimal(account.walletBalance);
  const rest = balance?.minus(toDecimalOrZero(account.isolateMargin)).toString() ?? null;
  return { ...account, accountNormal: accountNormal ?? rest };
};

export const readFuturesAssets = record<FuturesAssets>({
  accountList: lenientList(readFuturesAccount),
  todayProfitLoss: decimalOrZero,
  todayProfitLossRate: rateOrZero,
});

/** Of several accounts of one coin the last one counts. */
export function futuresAccountOf(
  accounts: readonly FuturesAccount[] | undefined,
  coin: string,
): FuturesAccount | undefined {
  const wanted = coin.toUpperCase();
  return accounts?.findLast(({ symbol }) => symbol.toUpperCase() === wanted);
}
