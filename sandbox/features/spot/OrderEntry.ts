import { Decimal } from '@/lib/decimal';
import type { Exchange } from '../../Exchange';
import { badParameter, decimalField, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { type Instrument, isOpen, priceText } from '../../markets/Instrument';
import type { Side } from './SpotOrder';

/** An order as it is asked for. */
export interface OrderEntry {
  readonly pair: Instrument;
  readonly side: Side;
  /** Null for a market order. */
  readonly price: Decimal | null;
  /** In the base coin, but in the quote coin to buy at the market's price. */
  readonly volume: Decimal;
}

export const lastPrice = (pair: Instrument, now: number) =>
  new Decimal(priceText(pair, pair.path.priceAt(now)));

/** An order may go up to this many times the last price, or down to this part of it. */
export const BAND = 5;
/** A market order to buy is for at least this much of the quote coin. */
export const leastAmountOf = ({ quote }: Instrument) => (quote === 'BTC' ? '0.00005' : '5');

const decimalsOf = (value: Decimal) => value.toString().split('.')[1]?.length ?? 0;

function checkPrecision(value: Decimal, places: number, en: string, zh: string) {
  if (decimalsOf(value) <= places) return;
  throw refusals.tooManyDecimals(en, zh, places);
}

function checkBand(price: Decimal, last: Decimal) {
  if (price.lte(last.times(BAND)) && price.gte(last.div(BAND))) return;
  throw refusals.farFromMarket();
}

/** Reads an order and refuses it as the exchange does; the balance is looked at when it is placed. */
export function readOrderEntry(exchange: Exchange, body: Record<string, unknown>): OrderEntry {
  const pair = exchange.markets.find('spot', textField(body, 'symbol'));
  if (!pair) throw badParameter('symbol');
  const side = body.side;
  if (side !== 'BUY' && side !== 'SELL') throw badParameter('side');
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
    checkBand(price, lastPrice(pair, now));
    return { pair, side, price, volume };
  }
  if (side === 'SELL') checkPrecision(volume, pair.volumeDecimals, 'The quantity', '数量');
  else if (volume.lt(leastAmountOf(pair))) {
    throw refusals.belowLeastAmount(`${leastAmountOf(pair)} ${pair.quote}`);
  }
  return { pair, side, price: null, volume };
}
