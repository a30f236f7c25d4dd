/*
 * Builds one `MarketTickers` per market on import, so all users of this constant share its prices
 * and view counts.
 */
import { futuresPublicStream, spotPublicStream } from '@/net/streams';
import type { MarketType } from '../MarketType';
import { MarketTickers } from './MarketTickers';

export const tickers: Readonly<Record<MarketType, MarketTickers>> = {
  spot: new MarketTickers(spotPublicStream, 'market_'),
  future: new MarketTickers(futuresPublicStream, 'market_e_'),
};
