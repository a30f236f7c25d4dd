import { symbolCountSchema } from '@/net/schema/generated/stream_pb';
import type { Markets } from '../../markets/Markets';
import type { Feed } from '../Feed';
import { message } from '../payload';

/** How many symbols are listed; a client whose lists hold another number loads them again. */
export function symbolCountFeed(markets: Markets): Feed {
  let told = '';
  const read = () => {
    const spotCount = markets.count('spot');
    const futuresCount = markets.count('futures');
    told = `${spotCount} ${futuresCount}`;
    return message(
      symbolCountSchema,
      { spot_count: spotCount, futures_count: futuresCount },
      () => ({ spotCount, futuresCount }),
    );
  };
  return {
    interval: 1000,
    snapshot: read,
    update: () => (told === `${markets.count('spot')} ${markets.count('futures')}` ? null : read()),
  };
}
