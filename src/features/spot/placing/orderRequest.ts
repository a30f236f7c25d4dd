import { Decimal, toDecimalOrZero } from '@/lib/decimal';
import { enteredVolume, volumeOf } from '../form/orderCalculations';
import type { OrderMarketData, SpotOrderForm } from '../form/SpotOrderForm';

/** Body of "/spot/api/order/create". All numbers are decimal strings. */
export interface OrderRequest {
  readonly side: 'BUY' | 'SELL';
  /** Null for a market order. */
  readonly price: string | null;
  /** In the base coin, but in the quote coin for market buys. */
  readonly volume: string;
  readonly symbol: string;
  /** "1" for a limit order, "2" for a market order. */
  readonly type: '1' | '2';
}

export function createLimitOrder(form: SpotOrderForm, symbol: string): OrderRequest {
  const { isBuy, price, quantity } = form;
  return { side: isBuy ? 'BUY' : 'SELL', price, volume: quantity, symbol, type: '1' };
}

/** Returns null if the size must be converted and there is no price. */
export function createMarketOrder(
  form: SpotOrderForm,
  market: OrderMarketData,
  symbol: string,
): OrderRequest | null {
  const { isBuy } = form;
  const side = isBuy ? 'BUY' : 'SELL';
  const order = { side, price: null, symbol, type: '2' } as const;
  // The size was entered in the coin that the exchange expects, so it needn't be converted.
  if (isBuy === (market.unit === 'amount'))
    return { ...order, volume: enteredVolume(form, market) };
  const decimals = isBuy ? market.amountPrecision : market.quantityPrecision;
  const volume = sliderVolumeOf(form) ?? volumeOf(form, market)?.[isBuy ? 'amount' : 'quantity'];
  return volume ? { ...order, volume: volume.toFixed(decimals, Decimal.ROUND_DOWN) } : null;
}

/**
 * Returns the size chosen with the slider, in the coin that is spent. This number stays valid,
 * although the price has changed since.
 */
function sliderVolumeOf({ isBuy, share, ...form }: SpotOrderForm): Decimal | null {
  const volume = toDecimalOrZero(isBuy ? form.amount : form.quantity);
  return share && volume.gt(0) ? volume : null;
}

/** Returns how much the order spends, in the coin that it pays with. */
export const spentAmountOf = ({ side, price, volume }: OrderRequest): Decimal =>
  toDecimalOrZero(volume).times(side === 'BUY' && price !== null ? price : 1);
