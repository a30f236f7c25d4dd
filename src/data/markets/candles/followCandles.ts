import { futuresPublicStream, spotPublicStream } from '@/net/streams';
import type { CandleModel } from '@/ui-kit/chart';
import { multiplierOf } from '../tickers/turnoverOf';
import type { CandleSource } from './CandleSource';
import { readCandle } from './readCandle';

/** `isFirst`: the connection is new, so candles before this one may have been missed. */
type CandleListener = (candle: CandleModel, isFirst: boolean) => void;

function channelOf({ market, symbol, interval, price }: CandleSource): string {
  const prefix = market === 'spot' ? 'market_' : 'market_e_';
  const kind = market === 'future' && price === 'mark' ? '_mark' : '';
  return `${prefix}${symbol.toLowerCase()}${kind}_kline_${interval}`;
}

/** Hears of every change of the newest candle. Answers how to stop. */
export function followCandles(source: CandleSource, onCandle: CandleListener): () => void {
  const stream = source.market === 'spot' ? spotPublicStream : futuresPublicStream;
  let isFirst = true;
  return stream.subscribe(channelOf(source), (frame) => {
    const { eventResp, tick = frame } = frame;
    if (eventResp) isFirst = true;
    const record = Array.isArray(tick) ? tick[0] : tick;
    const candle = record && readCandle(record, multiplierOf(source));
    if (!candle) return;
    onCandle(candle, isFirst);
    isFirst = false;
  });
}
