import { MarketTickerSchema } from '@/net/schema/generated/stream_pb';
import { lastDay } from '../../markets/dayFigures';
import { type Instrument, isOpen, type MarketKind } from '../../markets/Instrument';
import type { Markets } from '../../markets/Markets';
import type { Feed } from '../Feed';
import { messages } from '../payload';
import { tickerFields, tickerJson } from './ticker';

export type Ranking = 'rise' | 'deal';

const LENGTH = 10;

/** The ten symbols that rose most, or of which most was traded, in the last 24 hours. */
export function rankingFeed(markets: Markets, market: MarketKind, ranking: Ranking): Feed {
  const scoreOf = (instrument: Instrument, now: number) => {
    const day = lastDay(instrument, now);
    return ranking === 'rise' ? day.close / day.open : day.turnover * instrument.share;
  };
  const read = (now: number) => {
    const tickers = markets
      .all(market)
      .filter((instrument) => isOpen(instrument, now))
      .map((instrument) => ({ instrument, score: scoreOf(instrument, now) }))
      .sort((one, other) => other.score - one.score)
      .slice(0, LENGTH)
      .map(({ instrument }) => tickerJson(instrument, now));
    return messages(MarketTickerSchema, tickers, () => tickers.map(tickerFields));
  };
  return { interval: 2000, snapshot: read, update: read };
}
