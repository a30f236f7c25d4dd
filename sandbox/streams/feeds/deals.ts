/*
 * Feeds an instrument's deals to a stream, polling once a second. Snapshot and update share one
 * reader and `lastSentAt`: a snapshot asks from time 0 for up to `top` deals, and an update asks
 * only from the time of the previous read. A read that finds no deals returns null.
 */
import { DealSchema } from '@/net/schema/generated/stream_pb';
import { type Deal, dealsSince } from '../../markets/deals';
import type { Instrument } from '../../markets/Instrument';
import type { Feed } from '../Feed';
import { messageListPayload } from '../payload';

const MAX_DEALS = 100;

export function dealsFeed(instrument: Instrument): Feed {
  let lastSentAt = 0;
  const read = (since: number, limit: number, now: number) => {
    const deals = dealsSince(instrument, since, limit, now);
    lastSentAt = now;
    return deals.length > 0 ? messageListPayload(DealSchema, deals.map(dealRecord)) : null;
  };
  return {
    interval: 1000,
    usesMicroseconds: true,
    snapshot: (now, top) => read(0, top, now),
    update: (now) => read(lastSentAt, MAX_DEALS, now),
  };
}

/** The ID of a deal is its time in seconds, so it isn't unique. */
const dealRecord = ({ time, side, price, volume, turnover }: Deal) => ({
  id: Math.floor(time / 1000),
  ts: new Date(time).toISOString(),
  side,
  price,
  vol: volume,
  amount: turnover,
});
