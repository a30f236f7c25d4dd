import { Decimal } from '@/lib/decimal';
import type { Exchange } from '../../Exchange';
import { decimalField } from '../../http/decimalField';
import { badParameter, textField } from '../../http/readBody';
import { Refusal } from '../../http/route';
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

/** A limit price may be this many times the last one, or this part of it. */
const BAND = 5;
/** A market order to buy is for at least this much of the quote coin. */
export const LEAST_AMOUNT = 5;

const decimalsOf = (value: Decimal) => value.toString().split('.')[1]?.length ?? 0;

function checkPrecision(value: Decimal, places: number, en: string, zh: string) {
  if (decimalsOf(value) <= places) return;
  throw new Refusal('31002', {
    en: `${en} has at most ${places} decimals`,
    zh: `${zh}最多 ${places} 位小数`,
  });
}

function checkBand(price: Decimal, last: Decimal) {
  if (price.lte(last.times(BAND)) && price.gte(last.div(BAND))) return;
  throw new Refusal('31004', {
    en: 'The price is too far from the market',
    zh: '委托价格偏离市场价过大',
  });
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
    throw new Refusal('31001', { en: 'This pair is not trading yet', zh: '该交易对尚未开放交易' });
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
  else if (volume.lt(LEAST_AMOUNT)) {
    throw new Refusal('31003', {
      en: `The least amount is ${LEAST_AMOUNT} ${pair.quote}`,
      zh: `最小下单金额为 ${LEAST_AMOUNT} ${pair.quote}`,
    });
  }
  return { pair, side, price: null, volume };
}
