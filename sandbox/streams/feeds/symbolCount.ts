/*
 * Reports how many spot and futures symbols exist, once as a snapshot and afterwards only when one
 * of the counts differs from those last read.
 */
import { symbolCountSchema } from '@/net/schema/generated/stream_pb';
import type { Markets } from '../../markets/Markets';
import type { Feed } from '../Feed';
import { messagePayload } from '../payload';

/** Sends the number of listed symbols. Clients with another number reload their symbol lists. */
export function symbolCountFeed(markets: Markets): Feed {
  let lastCounts = '';
  const read = () => {
    const spotCount = markets.count('spot');
    const futuresCount = markets.count('futures');
    // The space keeps the counts apart: 1 and 12 give "1 12", while 11 and 2 give "11 2".
    lastCounts = `${spotCount} ${futuresCount}`;
    return messagePayload(
      symbolCountSchema,
      { spot_count: spotCount, futures_count: futuresCount },
      () => ({ spotCount, futuresCount }),
    );
  };
  return {
    interval: 1000,
    snapshot: read,
    update: () =>
      lastCounts === `${markets.count('spot')} ${markets.count('futures')}` ? null : read(),
  };
}
