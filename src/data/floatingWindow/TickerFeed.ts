import { dollarPairOf } from '@/data/assets/display';
import { type FullTicker, watchTicker } from '@/data/markets';
import type { TickerPayload, WindowSymbol } from '@/windowPage/protocol';
import { tickerPayload } from './tickerPayload';
import { windowSymbolKey } from './windowSymbols';

/** Changes within this time are sent together. */
const BATCH_DELAY_MS = 100;

interface FollowedSymbol {
  readonly item: WindowSymbol;
  /** Functions that stop watching the prices. */
  readonly stops: readonly (() => void)[];
  ticker: FullTicker | undefined;
}

type Send = (payloads: readonly TickerPayload[]) => void;

/** Sends prices to the window, even while the app is in the background. */
export class TickerFeed {
  private readonly followed = new Map<string, FollowedSymbol>();
  /** Last data sent for each symbol, as JSON. */
  private readonly lastPayloads = new Map<string, string>();
  private readonly changed = new Set<string>();
  private changedAt = 0;
  private timer: ReturnType<typeof setTimeout> | undefined;

  /** `extras` returns data that isn't a price, such as the candles of a card. */
  constructor(
    private readonly send: Send,
    private readonly extras: () => Partial<TickerPayload> = () => ({}),
  ) {}

  /** Follows these symbols from now on, and no others. */
  follow(items: readonly WindowSymbol[]) {
    const nextItems = new Map(items.map((item) => [windowSymbolKey(item), item]));
    const removed = [...this.followed].filter(([key]) => !nextItems.has(key));
    for (const [key] of removed) this.unfollow(key);
    // Remove the prices of the other symbols. Otherwise the window would show old prices when the
    // user returns to them.
    if (removed.length > 0)
      this.send(removed.map(([, { item }]) => tickerPayload(item, undefined)));
    for (const [key, item] of nextItems) if (!this.followed.has(key)) this.add(key, item);
  }

  /** Sends all symbols again after a change of currency, colours or language. */
  resendAll() {
    for (const key of this.followed.keys()) this.changed.add(key);
    this.flush();
  }

  /** Sends the symbols again if `extras` has changed. */
  updateExtras() {
    for (const key of this.followed.keys()) this.scheduleUpdate(key);
  }

  /**
   * Sends the waiting changes if they are due. Timers run late in the background, so other events
   * call this too.
   */
  flushIfDue() {
    if (this.changed.size > 0 && performance.now() - this.changedAt >= BATCH_DELAY_MS) this.flush();
  }

  close() {
    clearTimeout(this.timer);
    for (const key of this.followed.keys()) this.unfollow(key);
  }

  private add(key: string, item: WindowSymbol) {
    const stops: (() => void)[] = [];
    const followed: FollowedSymbol = { item, stops, ticker: undefined };
    this.followed.set(key, followed);
    this.scheduleUpdate(key);
    const symbolRef = { market: item.type, symbol: item.symbol };
    stops.push(
      watchTicker(symbolRef, (ticker) => {
        // Keep the last price if the stream is only interrupted for a moment. The window shows when
        // the connection is lost for longer.
        if (!ticker?.isLive) return;
        followed.ticker = ticker;
        this.scheduleUpdate(key);
      }),
    );
    // The value in the user's currency also changes with the price of the quote coin.
    const dollarPair = dollarPairOf(item.quote);
    if (dollarPair) {
      stops.push(
        watchTicker({ market: 'spot', symbol: dollarPair }, () => this.scheduleUpdate(key)),
      );
    }
  }

  private unfollow(key: string) {
    for (const stop of this.followed.get(key)?.stops ?? []) stop();
    this.followed.delete(key);
    this.lastPayloads.delete(key);
  }

  private scheduleUpdate(key: string) {
    if (this.changed.size === 0) this.changedAt = performance.now();
    this.changed.add(key);
    this.timer ??= setTimeout(() => this.flush(), BATCH_DELAY_MS);
    this.flushIfDue();
  }

  private flush() {
    clearTimeout(this.timer);
    this.timer = undefined;
    const payloads: TickerPayload[] = [];
    for (const key of this.changed) {
      const followed = this.followed.get(key);
      if (!followed) continue;
      const payload = { ...tickerPayload(followed.item, followed.ticker), ...this.extras() };
      const text = JSON.stringify(payload);
      if (this.lastPayloads.get(key) === text) continue;
      this.lastPayloads.set(key, text);
      payloads.push(payload);
    }
    this.changed.clear();
    if (payloads.length > 0) this.send(payloads);
  }
}
