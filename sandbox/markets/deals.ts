import { MINUTE } from '@/lib/dates';
import { type Instrument, priceText, turnoverText, volumeText } from './Instrument';
import { STEP_MS } from './PricePath';
import { randomFrom, seedOf } from './random';

export interface Deal {
  /** In milliseconds. */
  time: number;
  side: 'buy' | 'sell';
  price: string;
  volume: string;
  turnover: string;
}

/**
 * Milliseconds between two rounds of deals, less for the first symbols of the list. A minute must
 * be a multiple of it.
 */
const roundLengthOf = ({ rank }: Instrument) => STEP_MS * (rank < 10 ? 1 : rank < 30 ? 4 : 12);

/**
 * Returns up to `limit` deals after `since`, newest first. The volumes of all deals of a minute add
 * up to the volume of its candle.
 */
export function dealsSince(instrument: Instrument, since: number, limit: number, now: number) {
  const roundLength = roundLengthOf(instrument);
  const earliest = Math.max(since, instrument.openTime);
  const deals: Deal[] = [];
  let end = Math.floor(now / roundLength) * roundLength;
  while (end > earliest && deals.length < limit) {
    deals.push(...dealsOf(instrument, end - roundLength, end));
    end -= roundLength;
  }
  return deals.slice(0, limit);
}

function dealsOf(instrument: Instrument, start: number, end: number): Deal[] {
  const { pricePath, symbol } = instrument;
  const random = randomFrom(seedOf(symbol, 'deals', start / STEP_MS));
  const { close, volume } = pricePath.minuteUntil(end - STEP_MS);
  const before = pricePath.minuteUntil(start - STEP_MS);
  const traded = volume - (start % MINUTE === 0 ? 0 : before.volume);
  // Each round has one or two deals.
  const firstShare = random() < 0.5 ? 1 : 0.2 + random() * 0.6;
  const shares = firstShare === 1 ? [1] : [firstShare, 1 - firstShare];
  return shares.map((share) => ({
    time: end - STEP_MS,
    side: random() < (close >= before.close ? 0.7 : 0.3) ? 'buy' : 'sell',
    price: priceText(instrument, close),
    volume: volumeText(instrument, traded * share),
    turnover: turnoverText(instrument, traded * share * close),
  }));
}
