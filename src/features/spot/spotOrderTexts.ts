import { orderText } from '@/data/live';
import { baseCoinOf, quoteCoinOf } from '@/data/markets';
import { formatCoinAmount } from '@/lib/numbers';

export interface OrderDescription {
  readonly symbol: string;
  readonly side: 'BUY' | 'SELL';
  /** Null for market orders. */
  readonly price: string | null;
  /** Null for market buys: their records contain the coins bought, not the amount that was sent. */
  readonly volume: string | null;
  /**
   * Size to display for a market buy: the amount to spend, or in `coins` the quantity that the user
   * has entered.
   */
  readonly shown?: string | { readonly coins: string };
}

/** Returns a text such as "Buy 0.0124 BTC at 80,000". Empty if the size is unknown. */
export function spotOrderText({ symbol, side, price, volume, shown }: OrderDescription): string {
  const base = baseCoinOf('spot', symbol);
  const buys = side === 'BUY';
  const coins = volume ?? (typeof shown === 'object' ? shown.coins : null);
  if (coins !== null) return orderText({ buys, price, sum: formatCoinAmount(coins, base) });
  if (typeof shown !== 'string' || !shown) return '';
  const sum = formatCoinAmount(shown, quoteCoinOf('spot', symbol));
  return orderText({ buys, price, sum, coin: base });
}
