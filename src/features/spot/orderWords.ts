import { orderText } from '@/data/live';
import { baseCoinOf, quoteCoinOf } from '@/data/markets';
import { formatSum } from '@/lib/numbers';

export interface NamedOrder {
  readonly symbol: string;
  readonly side: 'BUY' | 'SELL';
  /** Null at market. */
  readonly price: string | null;
  /** Null for what is bought at market: its record names the coins bought, not the money sent. */
  readonly volume: string | null;
  /** The money that is spent at market, or the coins for which the user has entered it. */
  readonly shown?: string | { readonly coins: string };
}

/** "Buy 0.0124 BTC at 80,000"; empty where nobody knows how much. */
export function wordsOf({ symbol, side, price, volume, shown }: NamedOrder): string {
  const base = baseCoinOf('spot', symbol);
  const buys = side === 'BUY';
  const coins = volume ?? (typeof shown === 'object' ? shown.coins : null);
  if (coins !== null) return orderText({ buys, price, sum: formatSum(coins, base) });
  if (typeof shown !== 'string' || !shown) return '';
  const sum = formatSum(shown, quoteCoinOf('spot', symbol));
  return orderText({ buys, price, sum, coin: base });
}
