import { anything, lenientList, optionalRecord } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import { type CandleListener, type CandleModel, type CandlePage, readCandle } from '@/ui-kit/chart';
import type { Listed } from './MarketType';
import { candlePathOf, chartNameOf, followSymbol } from './marketSources';
import { loadedSymbols } from './symbols/loadSymbols';
import { multiplierOf } from './symbols/symbolTables';

/** Which candles are meant. */
export interface CandleSource extends Listed {
  /** As the exchange names it: "15min". */
  readonly interval: string;
  /** Contracts also have candles of their mark price. */
  readonly price: 'latest' | 'mark';
}

const isMarkPrice = ({ market, price }: CandleSource) => market === 'future' && price === 'mark';

interface EarlyPage {
  readonly of: string;
  readonly askedAt: number;
  /** Null when it hasn't come. */
  readonly records: Promise<readonly unknown[] | null>;
}

let early: EarlyPage | null = null;
/** Older ones may lack a candle that was made meanwhile. */
const EARLIEST_MS = 5_000;

const nameOf = ({ market, symbol, interval, price }: CandleSource, limit: number) =>
  [market, symbol, interval, price, limit].join();

/** Asks for the newest candles before the view is there that will want them. */
export function fetchCandlesEarly(source: CandleSource, limit: number): void {
  const records = fetchPage(source, { limit }).catch(() => null);
  early = { of: nameOf(source, limit), askedAt: performance.now(), records };
}

/** A page of past candles. Fails when the exchange can't be reached. */
export async function fetchCandles(source: CandleSource, page: CandlePage): Promise<CandleModel[]> {
  const records = await fetchCandleRecords(source, page);
  const multiplier = multiplierOf(source);
  if (!multiplier) throw new Error(`no contract ${source.symbol}`);
  return records.map((sent) => readCandle(sent, multiplier)).filter((candle) => candle !== null);
}

/** The same as the exchange sends it, for whoever reads it elsewhere. */
export async function fetchCandleRecords(
  source: CandleSource,
  page: CandlePage,
): Promise<readonly unknown[]> {
  const asked = early;
  if (page.before === undefined && asked?.of === nameOf(source, page.limit)) {
    early = null;
    const isFresh = performance.now() - asked.askedAt < EARLIEST_MS;
    const records = isFresh && (await asked.records);
    if (records) return records;
  }
  return fetchPage(source, page);
}

const readPage = optionalRecord({ data: lenientList(anything) });

async function fetchPage(
  source: CandleSource,
  { limit, before, signal }: CandlePage,
): Promise<readonly unknown[]> {
  const { market, interval } = source;
  // Volumes of a contract mean nothing before its size is known.
  if (!multiplierOf(source)) await loadedSymbols(market);
  const query = {
    symbol: chartNameOf(source),
    scaleType: interval,
    limit,
    ...(market === 'future' && { type: isMarkPrice(source) ? 'mark' : 'market' }),
    ...(before !== undefined && { endIdx: Math.trunc(before / 1000) }),
  };
  const answer = await get(candlePathOf(market), {
    host: 'kline',
    query,
    read: readPage,
    ...(signal && { signal }),
  });
  return dataOrThrow(answer).data;
}

/** Hears of every change of the newest candle. Answers how to stop. */
export function followCandles(source: CandleSource, onCandle: CandleListener): () => void {
  const topic = `${isMarkPrice(source) ? 'mark_' : ''}kline_${source.interval}`;
  let isFirst = true;
  return followSymbol(source, topic, (frame) => {
    const { eventResp, tick = frame } = frame;
    if (eventResp) isFirst = true;
    const sent = Array.isArray(tick) ? tick[0] : tick;
    const multiplier = multiplierOf(source);
    const candle = sent && multiplier && readCandle(sent, multiplier);
    if (!candle) return;
    onCandle(candle, isFirst);
    isFirst = false;
  });
}
