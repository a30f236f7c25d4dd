/*
 * Turns the chart's need for candles into messages to the app, and matches the app's replies to
 * them. `fetch` stores the callbacks of a promise under a new ID, and `receiveHistory` settles
 * that promise when a reply carries the same ID. Live bars take a separate path: they reach the
 * listener only from `follow` until the function that it returns is called.
 */
import type {
  CandleDataSource,
  CandleListener,
  CandlePageRequest,
} from '@/ui-kit/chart/candles/CandleFeed';
import type { CandleModel } from '@/ui-kit/chart/candles/CandleModel';
import { readCandle } from '@/ui-kit/chart/candles/readCandle';
import type { HistoryReply, LiveBar } from './protocol';
import { sendToApp } from './sendToApp';

interface PendingRequest {
  resolve(candles: readonly CandleModel[]): void;
  reject(error: Error): void;
}

/**
 * Shared by all instances, so that a late reply to a closed source can't match a request of its
 * successor.
 */
let lastRequestId = 0;

/** Requests the candles of one symbol and interval from the app. */
export class AppCandleSource implements CandleDataSource {
  private readonly pendingRequests = new Map<string, PendingRequest>();
  private onCandle: CandleListener | null = null;

  constructor(private readonly multiplier: string) {}

  fetch({ before, limit }: CandlePageRequest): Promise<readonly CandleModel[]> {
    lastRequestId += 1;
    const requestId = String(lastRequestId);
    // Milliseconds become whole seconds: 1700000000500 is sent as 1700000000. The first request
    // has no `before`, and so no time.
    const lTime = before === undefined ? undefined : Math.trunc(before / 1000);
    return new Promise((resolve, reject) => {
      this.pendingRequests.set(requestId, { resolve, reject });
      const firstDataRequest = before === undefined;
      sendToApp('fetchKlineHistory', { requestId, lTime, firstDataRequest, limit });
    });
  }

  follow(onCandle: CandleListener): () => void {
    this.onCandle = onCandle;
    sendToApp('sendWebSocket', undefined);
    return () => this.close();
  }

  receiveHistory(reply: HistoryReply) {
    // A request that was already answered or rejected has no entry any more, so a second reply to
    // it has no effect.
    const request = this.pendingRequests.get(reply.requestId);
    this.pendingRequests.delete(reply.requestId);
    if (!reply.success) return request?.reject(new Error(reply.error));
    const candles = reply.data.data.map((record) => readCandle(record, this.multiplier));
    request?.resolve(candles.filter((candle) => candle !== null));
  }

  receiveLiveBar({ isFirst, volume, ...candle }: LiveBar) {
    this.onCandle?.({ ...candle, volume: String(volume) }, isFirst);
  }

  /**
   * Rejects the pending requests. The app may respond to them with the candles of the next symbol
   * or interval.
   */
  private close() {
    this.onCandle = null;
    for (const { reject } of this.pendingRequests.values())
      reject(new Error('The chart has switched to another symbol or interval'));
    this.pendingRequests.clear();
  }
}
