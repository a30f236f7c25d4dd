import { HOUR } from '@/lib/dates';
import type { Instrument } from './Instrument';
import { randomFrom, randomNormal, seedOf } from './random';

/** Hours between two funding settlements. The first one of a day is at midnight UTC. */
export const FUNDING_HOURS = 8;
const PERIOD = FUNDING_HOURS * HOUR;

export const nextSettlement = (now: number) => (Math.floor(now / PERIOD) + 1) * PERIOD;

const rateOf = (symbol: string, period: number) =>
  (0.0001 + 0.00008 * randomNormal(randomFrom(seedOf(symbol, 'funding', period)))).toFixed(6);

/** Returns mark price, index price and funding rates of a contract. A rate of 0.0001 is 0.01 %. */
export function fundingOf(instrument: Instrument, now: number) {
  const index = instrument.pricePath.priceAt(now);
  const period = Math.floor(now / PERIOD);
  const price = (value: number) => value.toFixed(instrument.priceDecimals);
  return {
    markPrice: price(index * markPremiumOf(instrument)),
    indexPrice: price(index),
    rate: rateOf(instrument.symbol, period),
    nextRate: rateOf(instrument.symbol, period + 1),
  };
}

/** The mark price is between the index price and the last price. */
export const markPremiumOf = (instrument: Instrument) => 1 + (instrument.premium - 1) / 3;
