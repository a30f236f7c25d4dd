/*
 * Lets the chart await candles that the app delivers by message. Each `fetch` leaves its callbacks
 * in a map until `answer` receives a reply with the same ID, or until the chart stops following
 * and they are rejected. `push` bypasses the map and hands live bars straight to the current
 * listener.
 */
import type {
  CandleDataSource,
  CandleListener,
  CandlePageRequest,
} from '@/ui-kit/chart/candles/CandleFeed';
import type { CandleModel } from '@/ui-kit/chart/candles/CandleModel';
import { readCandle } from '@/ui-kit/chart/candles/readCandle';
import type { HistoryReply, LiveBar } from './protocol';
import { tellApp } from './tellApp';

interface Asked {
  resolve(candles: readonly CandleModel[]): void;
  reject(error: Error): void;
}

/**
 * Keeps counting across instances: if one ends with request 7, the next begins with 8, and a reply
 * to 7 finds nothing there.
 */
let lastRequest = 0;

/** Requests the candles of one symbol and interval from the app. */
export class AppCandles implements CandleDataSource {
  private readonly asked = new Map<string, Asked>();
  private tell: CandleListener | null = null;

  constructor(private readonly multiplier: string) {}

  fetch({ before, limit }: CandlePageRequest): Promise<readonly CandleModel[]> {
    lastRequest += 1;
    const requestId = String(lastRequest);
    const lTime = before === undefined ? undefined : Math.trunc(before / 1000);
    return new Promise((resolve, reject) => {
      this.asked.set(requestId, { resolve, reject });
      const firstDataRequest = before === undefined;
      tellApp('fetchKlineHistory', { requestId, lTime, firstDataRequest, limit });
    });
  }

  follow(onCandle: CandleListener): () => void {
    this.tell = onCandle;
    tellApp('sendWebSocket', undefined);
    return () => this.close();
  }

  answer(reply: HistoryReply) {
    const asked = this.asked.get(reply.requestId);
    this.asked.delete(reply.requestId);
    if (!reply.success) return asked?.reject(new Error(reply.error));
    const candles = reply.data.data.map((sent) => readCandle(sent, this.multiplier));
    // Records for which `readCandle` returns null are left out, so the result can be shorter than
    // the reply.
    asked?.resolve(candles.filter((candle) => candle !== null));
  }

  /**
   * The volume arrives as a number, but is passed on as a string: 12.5 becomes "12.5". Without a
   * listener, the bar is dropped.
   */
  push({ isFirst, volume, ...candle }: LiveBar) {
    this.tell?.({ ...candle, volume: String(volume) }, isFirst);
  }

  /**
   * Rejects the pending requests: from now on, responses of the app may belong to another symbol.
   */
  private close() {
    this.tell = null;
    for (const { reject } of this.asked.values())
      reject(new Error('The chart has switched to another symbol'));
    this.asked.clear();
  }
}
