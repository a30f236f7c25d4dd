import type { Instrument } from '../markets/Instrument';
import { STEP_MS } from '../markets/PricePath';
import { seedOf } from '../markets/random';

export const BEAT_MS = 1000;

/** Clear of the moments at which the price itself moves. */
const offsetOf = ({ symbol }: Instrument) =>
  (seedOf(symbol) % (BEAT_MS / STEP_MS)) * STEP_MS + STEP_MS / 2.5;

/**
 * When an instrument last told its price. Its ticker speaks at this moment of every second, and its
 * book keeps to that price until the next one: so the last price lies between buyers and sellers.
 */
export const lastBeat = (instrument: Instrument, now: number) =>
  now - ((now - offsetOf(instrument)) % BEAT_MS);

export const nextBeat = (instrument: Instrument, now: number) =>
  lastBeat(instrument, now) + BEAT_MS;
