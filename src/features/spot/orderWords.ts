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
  /** The money that is spent at market. */
  readonly shown?: string;
}

/** "Buy 0.0124 BTC at 80,000"; empty where nobody knows how much. */
export function wordsOf({ symbol, side, price, volume, shown: money }: NamedOrder): string {
  const base = baseCoinOf('spot', symbol);
  const buys = side === 'BUY';
  if (volume !== null) {
    return orderText({ buys, price, sum: formatSum(volume, base) });
  }
  if (!money) return '';
  const sum = formatSum(money, quoteCoinOf('spot', symbol));
  return orderText({ buys, price, sum, coin: base });
}
