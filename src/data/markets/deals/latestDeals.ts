import {
  futuresPublicStream,
  LiveStore,
  type StreamManager,
  spotPublicStream,
} from '@/net/streams';
import type { MarketType } from '../MarketType';
import { type Deal, readDealList } from './Deal';

/** As many as come with the answer to a subscription. */
const MOST_DEALS = 100;
/** Enough to find the last deals of a page that is returned to. */
const KEPT = 2;

/** By symbol, the newest deal first. */
function dealsOf(stream: StreamManager, prefix: string) {
  const store: LiveStore<readonly Deal[]> = new LiveStore(
    (symbol, publish) =>
      stream.subscribe(`${prefix}${symbol.toLowerCase()}_deals`, ({ eventResp, tick }) => {
        const deals = readDealList(tick);
        // The answer to a subscription repeats what was known before the connection was lost.
        const earlier = eventResp ? [] : (store.get(symbol) ?? []);
        publish([...deals, ...earlier].slice(0, MOST_DEALS));
      }),
    { kept: KEPT },
  );
  return store;
}

export const latestDeals: Readonly<Record<MarketType, LiveStore<readonly Deal[]>>> = {
  spot: dealsOf(spotPublicStream, 'market_'),
  future: dealsOf(futuresPublicStream, 'market_e_'),
};
