import { decimalOrNull, lenientDictionary, optional, type Reader, record, text } from '@/lib/read';
import { type CoinBalance, readCoinBalance } from './CoinBalance';

/** An account that holds coins: the spot account, or all accounts taken together. */
export interface SpotAccount {
  /** By the `showName` of the coin, also the coins of which there is nothing. */
  readonly allCoinMap: Readonly<Record<string, CoinBalance>>;
  readonly platformCoin: string;
  /** In BTC. */
  readonly totalBalance: string | null;
  readonly totalBalanceUsdt: string | null;
  readonly todayProfitLoss: string | null;
  readonly todayProfitRate: string | null;
}

const readBalances = lenientDictionary(readCoinBalance);

/** Money of countries comes among the coins, but can't be held here. */
const readCoins: Reader<SpotAccount['allCoinMap']> = (value) =>
  Object.fromEntries(
    Object.values(readBalances(value)).flatMap((balance) =>
      balance.isFiat ? [] : [[balance.showName, balance]],
    ),
  );

export const readSpotAccount = record<SpotAccount>({
  allCoinMap: readCoins,
  platformCoin: optional(text, ''),
  totalBalance: decimalOrNull,
  totalBalanceUsdt: decimalOrNull,
  todayProfitLoss: decimalOrNull,
  todayProfitRate: decimalOrNull,
});
