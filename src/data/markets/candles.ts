import { toDecimalOrZero } from '@/lib/decimal';
import { decimalText, integer, list, optional, type Reader, record } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import { log } from '@/platform/log';
import type { CandleModel } from '@/ui-kit/chart';
import type { Listed } from './MarketType';
import { candlePathOf, followSymbol, sentNameOf } from './marketSources';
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

interface CandlePage {
  readonly limit: number;
  /** Only those that opened before this time, in milliseconds; the newest unless given. */
  readonly before?: number | undefined;
  readonly signal?: AbortSignal;
}

interface EarlyPage {
  readonly of: string;
  readonly askedAt: number;
  /** Null when it hasn't come. */
  readonly candles: Promise<CandleModel[] | null>;
}

let early: EarlyPage | null = null;
/** Older ones may lack a candle that was made meanwhile. */
const EARLIEST_MS = 5_000;

const nameOf = ({ market, symbol, interval, price }: CandleSource, limit: number) =>
  [market, symbol, interval, price, limit].join();

/** Asks for the newest candles before the view is there that will want them. */
export function fetchCandlesEarly(source: CandleSource, limit: number): void {
  const candles = fetchPage(source, { limit }).catch(() => null);
  early = { of: nameOf(source, limit), askedAt: performance.now(), candles };
}

/** A page of past candles. Fails when the exchange can't be reached. */
export async function fetchCandles(source: CandleSource, page: CandlePage): Promise<CandleModel[]> {
  const asked = early;
  if (page.before === undefined && asked?.of === nameOf(source, page.limit)) {
    early = null;
    const isFresh = performance.now() - asked.askedAt < EARLIEST_MS;
    const candles = isFresh && (await asked.candles);
    if (candles) return candles;
  }
  return fetchPage(source, page);
}

async function fetchPage(
  source: CandleSource,
  { limit, before, signal }: CandlePage,
): Promise<CandleModel[]> {
  const { market, symbol, interval } = source;
  // Volumes of a contract mean nothing before its size is known.
  if (!multiplierOf(source)) await loadedSymbols(market);
  const multiplier = multiplierOf(source);
  if (!multiplier) throw new Error(`no contract ${symbol}`);
  const read = record({
    data: optional(
      list((candle) => readCandle(candle, multiplier)),
      [],
    ),
  });
  const query = {
    symbol: sentNameOf(source),
    scaleType: interval,
    limit,
    ...(market === 'future' && { type: isMarkPrice(source) ? 'mark' : 'market' }),
    ...(before !== undefined && { endIdx: Math.trunc(before / 1000) }),
  };
  const answer = await get(candlePathOf(market), {
    host: 'kline',
    query,
    read,
    ...(signal && { signal }),
  });
  return dataOrThrow(answer).data.filter((candle) => candle !== null);
}

/** `isFirst`: the connection is new, so candles before this one may have been missed. */
type CandleListener = (candle: CandleModel, isFirst: boolean) => void;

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

/** Each field has a short and a long name; the first that can be read counts. */
function firstReadable<T>(candle: unknown, names: readonly string[], read: Reader<T>): T | null {
  for (const name of names) {
    const value = (candle as Record<string, unknown> | null)?.[name];
    if (value === undefined || value === null) continue;
    try {
      return read(value);
    } catch {
      // The other name may hold it.
    }
  }
  return null;
}

/** Null for a record that is no candle. Volumes count coins, contracts before `multiplier`. */
function readCandle(sent: unknown, multiplier: string): CandleModel | null {
  const number = (...names: string[]) => firstReadable(sent, names, decimalText);
  const seconds = firstReadable(sent, ['id'], integer);
  const open = number('o', 'open');
  const high = number('h', 'high');
  const low = number('l', 'low');
  const close = number('c', 'close');
  if (seconds === null || !open || !high || !low || !close) {
    log.debug(`K线数据格式无效: ${JSON.stringify(sent)}`);
    return null;
  }
  const volume = number('v', 'volume', 'vol') ?? '0';
  return {
    time: seconds * 1000,
    open,
    high,
    low,
    close,
    volume: multiplier === '1' ? volume : toDecimalOrZero(volume).times(multiplier).toString(),
    turnover: number('amount', 'vc'),
  };
}
