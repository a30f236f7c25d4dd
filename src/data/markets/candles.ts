import { anything, lenientList, optionalRecord } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import {
  type CandleListener,
  type CandleModel,
  type CandlePageRequest,
  readCandle,
} from '@/ui-kit/chart';
import type { SymbolRef } from './MarketType';
import { candlePathOf, followSymbol, recordSymbolOf } from './marketSources';
import { loadSymbols } from './symbols/loadSymbols';
import { multiplierOf } from './symbols/symbolTables';

/** Identifies a series of candles. */
export interface CandleSource extends SymbolRef {
  /** Interval in the exchange's notation, such as "15min". */
  readonly interval: string;
  /** Mark prices exist only for contracts. */
  readonly price: 'latest' | 'mark';
}

const isMarkPrice = ({ market, price }: CandleSource) => market === 'future' && price === 'mark';

interface PreloadedPage {
  readonly key: string;
  readonly requestedAt: number;
  /** Null if the request failed. */
  readonly records: Promise<readonly unknown[] | null>;
}

let preloadedPage: PreloadedPage | null = null;
/** Maximum age of a preloaded page. An older one may lack the newest candle. */
const MAX_PRELOADED_AGE_MS = 5_000;

const pageKeyOf = ({ market, symbol, interval, price }: CandleSource, limit: number) =>
  [market, symbol, interval, price, limit].join();

/**
 * Requests the newest candles before the chart is rendered. The next request for the same page uses
 * the result.
 */
export function preloadCandles(source: CandleSource, limit: number): void {
  const records = fetchPage(source, { limit }).catch(() => null);
  preloadedPage = { key: pageKeyOf(source, limit), requestedAt: performance.now(), records };
}

/** Fetches a page of past candles. Throws if the request fails. */
export async function fetchCandles(
  source: CandleSource,
  page: CandlePageRequest,
): Promise<CandleModel[]> {
  const records = await fetchCandleRecords(source, page);
  const multiplier = multiplierOf(source);
  if (!multiplier) throw new Error(`Unknown contract: ${source.symbol}`);
  return records
    .map((rawCandle) => readCandle(rawCandle, multiplier))
    .filter((candle) => candle !== null);
}

/**
 * Like `fetchCandles`, but returns the exchange's unparsed records, for charts that parse them
 * themselves.
 */
export async function fetchCandleRecords(
  source: CandleSource,
  page: CandlePageRequest,
): Promise<readonly unknown[]> {
  const preloaded = preloadedPage;
  if (page.before === undefined && preloaded?.key === pageKeyOf(source, page.limit)) {
    preloadedPage = null;
    const isFresh = performance.now() - preloaded.requestedAt < MAX_PRELOADED_AGE_MS;
    const records = isFresh && (await preloaded.records);
    if (records) return records;
  }
  return fetchPage(source, page);
}

const readPage = optionalRecord({ data: lenientList(anything) });

async function fetchPage(
  source: CandleSource,
  { limit, before, signal }: CandlePageRequest,
): Promise<readonly unknown[]> {
  const { market, interval } = source;
  // Volumes of contracts can't be converted until the contract size is loaded.
  if (!multiplierOf(source)) await loadSymbols(market);
  const query = {
    symbol: recordSymbolOf(source),
    scaleType: interval,
    limit,
    ...(market === 'future' && { type: isMarkPrice(source) ? 'mark' : 'market' }),
    ...(before !== undefined && { endIdx: Math.trunc(before / 1000) }),
  };
  const response = await get(candlePathOf(market), {
    host: 'kline',
    query,
    read: readPage,
    ...(signal && { signal }),
  });
  return dataOrThrow(response).data;
}

/**
 * Calls `onCandle` with every update of the newest candle. Returns the function that unsubscribes.
 */
export function followCandles(source: CandleSource, onCandle: CandleListener): () => void {
  const topic = `${isMarkPrice(source) ? 'mark_' : ''}kline_${source.interval}`;
  let isFirst = true;
  return followSymbol(source, topic, (frame) => {
    // Some frames have no `tick`: their own fields are the candle.
    const { eventResp, tick = frame } = frame;
    // Only the response to a subscription has `eventResp`. Each connection starts with one.
    if (eventResp) isFirst = true;
    const rawCandle = Array.isArray(tick) ? tick[0] : tick;
    const multiplier = multiplierOf(source);
    const candle = rawCandle && multiplier && readCandle(rawCandle, multiplier);
    if (!candle) return;
    onCandle(candle, isFirst);
    isFirst = false;
  });
}
