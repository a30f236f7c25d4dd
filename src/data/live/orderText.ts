import { formatCoinAmount } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';

interface OrderTextValues {
  readonly buys: boolean;
  /** Amount as it is displayed: "0.0124 BTC". */
  readonly sum: string;
  /** Traded coin, only for market orders whose `sum` is an amount of money. */
  readonly coin?: string | undefined;
  /** Decimal string, or null for a market order. */
  readonly price: string | null;
}

/** Formats an order as text: "Buy 0.0124 BTC at 80,000". */
export function orderText({ buys, sum, coin = '', price }: OrderTextValues): string {
  const side = buys ? 'BUY' : 'SELL';
  if (price !== null) {
    const formattedPrice = formatCoinAmount(price);
    return l10nTranslate('sending_orderAt', { side, sum, price: formattedPrice });
  }
  return l10nTranslate(coin ? 'sending_orderWorth' : 'sending_orderAtMarket', { side, sum, coin });
}
