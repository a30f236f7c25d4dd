import { formatSum } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';

interface OrderWords {
  readonly buys: boolean;
  /** As it is written: "0.0124 BTC". */
  readonly sum: string;
  /** Where the sum is money, to be spent at market: the coin that is traded for it. */
  readonly coin?: string | undefined;
  /** Decimal text; null at market. */
  readonly price: string | null;
}

/** What an order does: "Buy 0.0124 BTC at 80,000". */
export function orderText({ buys, sum, coin = '', price }: OrderWords): string {
  const side = buys ? 'BUY' : 'SELL';
  if (price !== null) {
    const written = formatSum(price);
    return l10nTranslate('sending_orderAt', { side, sum, price: written });
  }
  return l10nTranslate(coin ? 'sending_orderWorth' : 'sending_orderAtMarket', { side, sum, coin });
}
