import { Decimal, toDecimalOrZero } from '@/lib/decimal';
import { enteredVolume, volumeOf } from '../form/figures';
import type { OrderMarket, SpotOrderForm } from '../form/SpotOrderForm';

/** What "/spot/api/order/create" takes; every number is a decimal text. */
export interface OrderRequest {
  readonly side: 'BUY' | 'SELL';
  /** Null for a market order. */
  readonly price: string | null;
  /** In the base coin, but in the quote coin to buy at the market's price. */
  readonly volume: string;
  readonly symbol: string;
  /** "1" for a limit order, "2" for a market order. */
  readonly type: '1' | '2';
}

export function limitOrder(form: SpotOrderForm, symbol: string): OrderRequest {
  const { isBuy, price, quantity } = form;
  return { side: isBuy ? 'BUY' : 'SELL', price, volume: quantity, symbol, type: '1' };
}

/** Null while there is no price to convert with. */
export function marketOrder(
  form: SpotOrderForm,
  market: OrderMarket,
  symbol: string,
): OrderRequest | null {
  const { isBuy } = form;
  const side = isBuy ? 'BUY' : 'SELL';
  const order = { side, price: null, symbol, type: '2' } as const;
  if (isBuy === (market.unit === 'amount'))
    return { ...order, volume: enteredVolume(form, market) };
  const places = isBuy ? market.amountPrecision : market.quantityPrecision;
  const volume = partOf(form) ?? volumeOf(form, market)?.[isBuy ? 'amount' : 'quantity'];
  return volume ? { ...order, volume: volume.toFixed(places, Decimal.ROUND_DOWN) } : null;
}

/**
 * What the slider has taken of the coin that is spent: the price has moved on since it was let go, and
 * that part is the same.
 */
function partOf({ isBuy, share, ...form }: SpotOrderForm): Decimal | null {
  const part = toDecimalOrZero(isBuy ? form.amount : form.quantity);
  return share && part.gt(0) ? part : null;
}

/** What the order takes of the coin that it spends. */
export const spentBy = ({ side, price, volume }: OrderRequest): Decimal =>
  toDecimalOrZero(volume).times(side === 'BUY' && price !== null ? price : 1);
