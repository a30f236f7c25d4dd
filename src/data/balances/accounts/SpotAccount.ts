import {
  decimalText,
  lenientDictionary,
  optional,
  type Reader,
  record,
  text,
  textForm,
} from '@/lib/read';
import { type CoinBalance, readCoinBalance } from './CoinBalance';

/** An account that holds coins: the spot account, or all accounts taken together. */
export interface SpotAccount {
  /** By the `showName` of the coin, also the coins of which there is nothing. */
  readonly allCoinMap: Readonly<Record<string, CoinBalance>>;
  readonly platformCoin: string;
  /** In BTC. */
  readonly totalBalance: string;
  readonly totalBalanceUsdt: string;
  readonly totalBalanceUsdc: string;
  readonly todayProfitLoss: string;
  readonly todayProfitRate: string;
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
  totalBalance: optional(text, '0'),
  totalBalanceUsdt: optional(textForm, '0'),
  totalBalanceUsdc: optional(textForm, '0'),
  todayProfitLoss: optional(decimalText, '0'),
  todayProfitRate: optional(decimalText, '0'),
});
