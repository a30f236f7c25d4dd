import { Decimal } from '@/lib/decimal';
import type { Exchange } from '../../Exchange';
import { badParameter, decimalField, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { type Instrument, isOpen, priceText } from '../../markets/Instrument';
import type { Side } from './SpotOrder';

/** Order that the user wants to place. */
export interface OrderEntry {
  readonly pair: Instrument;
  readonly side: Side;
  /** Null for a market order. */
  readonly price: Decimal | null;
  /** Quantity in the base coin. For a market buy, the amount in the quote coin. */
  readonly volume: Decimal;
}

export const lastPrice = (pair: Instrument, now: number) =>
  new Decimal(priceText(pair, pair.pricePath.priceAt(now)));

/**
 * A limit price may be at most this many times the last price, and at least the last price divided
 * by this.
 */
export const MAX_PRICE_FACTOR = 5;

/** Returns the minimum amount of a market buy, in the quote coin. */
export const minMarketBuyOf = ({ quote }: Instrument) => (quote === 'BTC' ? '0.00005' : '5');

const decimalsOf = (value: Decimal) => value.toString().split('.')[1]?.length ?? 0;

function checkPrecision(value: Decimal, decimals: number, en: string, zh: string) {
  if (decimalsOf(value) <= decimals) return;
  throw refusals.tooManyDecimals(en, zh, decimals);
}

function checkPriceRange(price: Decimal, last: Decimal) {
  if (price.lte(last.times(MAX_PRICE_FACTOR)) && price.gte(last.div(MAX_PRICE_FACTOR))) return;
  throw refusals.farFromMarket();
}

/**
 * Reads and validates an order as the exchange does. The balance is checked later, when the order
 * is placed.
 */
export function readOrderEntry(exchange: Exchange, body: Record<string, unknown>): OrderEntry {
  const pair = exchange.markets.find('spot', textField(body, 'symbol'));
  if (!pair) throw badParameter('symbol');
  const side = body.side;
  if (side !== 'BUY' && side !== 'SELL') throw badParameter('side');
  // 1 for a limit order, 2 for a market order.
  if (!['1', '2'].includes(String(body.type))) throw badParameter('type');
  const now = exchange.now();
  if (!isOpen(pair, now)) {
    throw refusals.notTradingYet();
  }
  const volume = decimalField(body, 'volume');
  if (String(body.type) === '1') {
    const price = decimalField(body, 'price');
    checkPrecision(price, pair.priceDecimals, 'The price', '价格');
    checkPrecision(volume, pair.volumeDecimals, 'The quantity', '数量');
    checkPriceRange(price, lastPrice(pair, now));
    return { pair, side, price, volume };
  }
  if (side === 'SELL') checkPrecision(volume, pair.volumeDecimals, 'The quantity', '数量');
  else if (volume.lt(minMarketBuyOf(pair))) {
    throw refusals.belowMinAmount(`${minMarketBuyOf(pair)} ${pair.quote}`);
  }
  return { pair, side, price: null, volume };
}
