/*
 * Requests one page of past candles and turns it into models for the chart. The market of the
 * source decides the path and the form of the symbol, and its multiplier goes into the reading of
 * each candle. Candles that are read as null are dropped last, so a page can hold fewer than the
 * limit.
 */
import { list, optional, record } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import type { CandleModel } from '@/ui-kit/chart';
import { multiplierOf } from '../tickers/turnoverOf';
import type { CandleSource } from './CandleSource';
import { readCandle } from './readCandle';

interface CandlePage {
  readonly limit: number;
  /** Only those that opened before this time, in milliseconds; the newest unless given. */
  readonly before?: number | undefined;
  readonly signal?: AbortSignal;
}

const queryOf = ({ market, symbol, interval, price }: CandleSource, limit: number) => {
  const name = symbol.toLowerCase();
  // Spot has no mark price, so `price` is ignored here and no type is sent.
  if (market === 'spot') return { symbol: name, scaleType: interval, limit };
  const type = price === 'mark' ? 'mark' : 'market';
  // The contract "BTCUSDT" is asked for as "e_btcusdt".
  return { symbol: `e_${name}`, scaleType: interval, limit, type };
};

/** A page of past candles. Fails when the exchange can't be reached. */
export async function fetchCandles(
  source: CandleSource,
  { limit, before, signal }: CandlePage,
): Promise<CandleModel[]> {
  // The exchange counts in seconds: 1700000000999 becomes 1700000000. Without `before` the field
  // is left out altogether.
  const endIdx = before === undefined ? {} : { endIdx: Math.trunc(before / 1000) };
  const multiplier = multiplierOf(source);
  const read = record({
    data: optional(
      list((candle) => readCandle(candle, multiplier)),
      [],
    ),
  });
  const query = { ...queryOf(source, limit), ...endIdx };
  const answer = await get(`/v1/${source.market}/market/kline`, {
    host: 'kline',
    query,
    read,
    ...(signal && { signal }),
  });
  return dataOrThrow(answer).data.filter((candle) => candle !== null);
}
