import { HOUR } from '@/lib/dates';
import type { Instrument } from './Instrument';
import { bell, randomFrom, seedOf } from './random';

/** Funding is settled every eight hours, from midnight UTC on. */
export const FUNDING_HOURS = 8;
const PERIOD = FUNDING_HOURS * HOUR;

export const nextSettlement = (now: number) => (Math.floor(now / PERIOD) + 1) * PERIOD;

const rateOf = (symbol: string, period: number) =>
  (0.0001 + 0.00008 * bell(randomFrom(seedOf(symbol, 'funding', period)))).toFixed(6);

/** Mark and index price of a contract, and its rates as parts of one. */
export function fundingOf(instrument: Instrument, now: number) {
  const index = instrument.path.priceAt(now);
  const period = Math.floor(now / PERIOD);
  const price = (value: number) => value.toFixed(instrument.priceDecimals);
  return {
    markPrice: price(index * markPremiumOf(instrument)),
    indexPrice: price(index),
    rate: rateOf(instrument.symbol, period),
    nextRate: rateOf(instrument.symbol, period + 1),
  };
}

/** The mark price lies between the index and the last price. */
export const markPremiumOf = (instrument: Instrument) => 1 + (instrument.premium - 1) / 3;
