import { decimalText, dictionary, optional, record, text, textForm } from '@/lib/read';
import { type CoinBalance, readCoinBalance } from './CoinBalance';

/** An account that holds coins: the spot account, or all accounts taken together. */
export interface SpotAccount {
  /** By coin, also the coins of which there is nothing. */
  readonly allCoinMap: Readonly<Record<string, CoinBalance>>;
  readonly platformCoin: string;
  /** In BTC. */
  readonly totalBalance: string;
  readonly totalBalanceUsdt: string;
  readonly totalBalanceUsdc: string;
  readonly todayProfitLoss: string;
  readonly todayProfitRate: string;
}

export const readSpotAccount = record<SpotAccount>({
  allCoinMap: dictionary(readCoinBalance),
  platformCoin: optional(text, ''),
  totalBalance: optional(text, '0'),
  totalBalanceUsdt: optional(textForm, '0'),
  totalBalanceUsdc: optional(textForm, '0'),
  todayProfitLoss: optional(decimalText, '0'),
  todayProfitRate: optional(decimalText, '0'),
});
