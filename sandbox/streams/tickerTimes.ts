import type { Instrument } from '../markets/Instrument';
import { STEP_MS } from '../markets/PricePath';
import { seedOf } from '../markets/random';

export const TICKER_INTERVAL_MS = 1000;

/**
 * Returns when in each second the symbol's ticker is sent, in milliseconds. Never at the moment at
 * which the price changes.
 */
const offsetOf = ({ symbol }: Instrument) =>
  (seedOf(symbol) % (TICKER_INTERVAL_MS / STEP_MS)) * STEP_MS + STEP_MS / 2.5;

/**
 * Returns when the ticker of a symbol last sent its price, which happens once a second. The order
 * book uses that price until the next one, so that the last price is always between asks and bids.
 */
export const lastTickerTime = (instrument: Instrument, now: number) =>
  now - ((now - offsetOf(instrument)) % TICKER_INTERVAL_MS);

export const nextTickerTime = (instrument: Instrument, now: number) =>
  lastTickerTime(instrument, now) + TICKER_INTERVAL_MS;
