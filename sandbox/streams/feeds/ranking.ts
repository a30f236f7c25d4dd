/*
 * Ranks the open instruments of a market by a score over 24 hours and sends full tickers of the
 * leaders. Each read starts afresh, so snapshots and updates have the same form and no state is
 * kept between them.
 */
import { MarketTickerSchema } from '@/net/schema/generated/stream_pb';
import { last24Hours } from '../../markets/dayFigures';
import { type Instrument, isOpen, type MarketKind } from '../../markets/Instrument';
import type { Markets } from '../../markets/Markets';
import type { Feed } from '../Feed';
import { messageListPayload } from '../payload';
import { tickerJson, toBinaryTicker } from './ticker';

export type Ranking = 'rise' | 'deal';

const LENGTH = 10;

/** Sends the ten symbols with the largest rise or turnover in the last 24 hours. */
export function rankingFeed(markets: Markets, market: MarketKind, ranking: Ranking): Feed {
  const scoreOf = (instrument: Instrument, now: number) => {
    const day = last24Hours(instrument, now);
    // A rise is compared as a ratio: from 100 to 110 scores 1.1 and beats 200 to 210 with 1.05.
    return ranking === 'rise' ? day.close / day.open : day.turnover * instrument.volumeShare;
  };
  const read = (now: number) => {
    // Scores are calculated once per instrument before sorting, and tickers only for those that
    // remain after the cut.
    const tickers = markets
      .all(market)
      .filter((instrument) => isOpen(instrument, now))
      .map((instrument) => ({ instrument, score: scoreOf(instrument, now) }))
      .sort((one, other) => other.score - one.score)
      .slice(0, LENGTH)
      .map(({ instrument }) => tickerJson(instrument, now));
    return messageListPayload(MarketTickerSchema, tickers, () => tickers.map(toBinaryTicker));
  };
  return { interval: 2000, snapshot: read, update: read };
}
