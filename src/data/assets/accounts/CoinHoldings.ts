import {
  anything,
  decimalZeroIfMissing,
  dictionary,
  isRecord,
  lenientDictionary,
  type Reader,
  rateOrZero,
  record,
  textOrEmpty,
} from '@/lib/read';
import { findKeyIgnoringCase } from '@/lib/text/findKeyIgnoringCase';
import { type CoinBalance, readCoinBalance } from './CoinBalance';

/** Account that holds coins: the spot account, or all accounts together. */
export interface CoinHoldings {
  /**
   * Balances by `coinName`. Coins with a zero balance may be included or missing, so use
   * `balanceOf` to look up a single coin.
   */
  readonly allCoinMap: Readonly<Record<string, CoinBalance>>;
  /** Coins whose balance can't be read, or has changed since it was loaded. */
  readonly unknownCoins: readonly string[];
  readonly platformCoin: string;
  readonly totalBalanceUsdt: string | null;
  readonly todayProfitLoss: string | null;
  readonly todayProfitRate: string | null;
}

const readTotals = record<Omit<CoinHoldings, 'allCoinMap' | 'unknownCoins'>>({
  platformCoin: textOrEmpty,
  totalBalanceUsdt: decimalZeroIfMissing,
  todayProfitLoss: decimalZeroIfMissing,
  todayProfitRate: rateOrZero,
});

/** Fails if the coins are missing: that doesn't mean that the account is empty. */
const readCoins = record({ allCoinMap: dictionary(anything) });
const readBalances = lenientDictionary(readCoinBalance);

/** Adds the key as `coinName` to coins without one. */
const withCoinNames = (coins: Readonly<Record<string, unknown>>) =>
  Object.fromEntries(
    Object.entries(coins).map(([coinName, coin]) => [
      coinName,
      isRecord(coin) ? { ...coin, coinName: coin.coinName || coinName } : coin,
    ]),
  );

export const readCoinHoldings: Reader<CoinHoldings> = (value) => {
  const totals = readTotals(value);
  const rawCoins = withCoinNames(readCoins(value).allCoinMap);
  const balances = readBalances(rawCoins);
  // The exchange also sends fiat currencies, which these accounts can't hold.
  const coins = Object.values(balances).filter(({ isFiat }) => !isFiat);
  return {
    ...totals,
    allCoinMap: Object.fromEntries(coins.map((coin) => [coin.coinName, coin])),
    unknownCoins: Object.keys(rawCoins).filter((name) => !balances[name]),
  };
};

/**
 * Returns the account's balance of a coin, which is zero if the exchange doesn't list the coin.
 * Undefined if the balance isn't known: the account isn't loaded, or the coin is in `unknownCoins`.
 */
export function balanceOf(
  account: CoinHoldings | undefined,
  coin: string,
): CoinBalance | undefined {
  if (!account || coin === '' || account.unknownCoins.includes(coin)) return undefined;
  const { allCoinMap, unknownCoins } = account;
  const balance = allCoinMap[findKeyIgnoringCase(allCoinMap, coin)];
  const isUnknown = unknownCoins.some((name) => name.toUpperCase() === coin.toUpperCase());
  if (balance || isUnknown) return balance;
  // Coins that aren't listed can be sent to other users, too.
  return readCoinBalance({ coinName: coin, innerTransferOpen: 1 });
}
