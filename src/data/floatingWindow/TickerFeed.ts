import { dollarPairOf } from '@/data/assets/display';
import { type FullTicker, watchTicker } from '@/data/markets';
import type { TickerPayload, WindowSymbol } from '@/windowPage/protocol';
import { tickerPayload } from './tickerPayload';
import { keyOf } from './windowSymbols';

/** Changes within this time are sent together. */
const PAUSE_MS = 100;

interface Followed {
  readonly item: WindowSymbol;
  readonly stops: readonly (() => void)[];
  ticker: FullTicker | undefined;
}

type Send = (payloads: readonly TickerPayload[]) => void;

/** Sends prices to the window, even while the app is in the background. */
export class TickerFeed {
  private readonly followed = new Map<string, Followed>();
  /** Last data sent for each pair, as JSON. */
  private readonly sent = new Map<string, string>();
  private readonly changed = new Set<string>();
  private changedAt = 0;
  private timer: ReturnType<typeof setTimeout> | undefined;

  /** `extras` returns data that isn't a price, such as the candles of a card. */
  constructor(
    private readonly send: Send,
    private readonly extras: () => Partial<TickerPayload> = () => ({}),
  ) {}

  /** Follows these pairs from now on, and no others. */
  follow(items: readonly WindowSymbol[]) {
    const wanted = new Map(items.map((item) => [keyOf(item), item]));
    const left = [...this.followed].filter(([key]) => !wanted.has(key));
    for (const [key] of left) this.drop(key);
    // Remove the prices of the other pairs. Otherwise the window would show old prices when the
    // user returns to them.
    if (left.length > 0) this.send(left.map(([, { item }]) => tickerPayload(item, undefined)));
    for (const [key, item] of wanted) if (!this.followed.has(key)) this.add(key, item);
  }

  /** Sends all pairs again after a change of currency, colours or language. */
  redraw() {
    for (const key of this.followed.keys()) this.changed.add(key);
    this.flush();
  }

  /** Sends the pairs again if `extras` has changed. */
  note() {
    for (const key of this.followed.keys()) this.expect(key);
  }

  /**
   * Sends the waiting changes if they are due. Timers run late in the background, so other events
   * call this too.
   */
  flushIfDue() {
    if (this.changed.size > 0 && performance.now() - this.changedAt >= PAUSE_MS) this.flush();
  }

  close() {
    clearTimeout(this.timer);
    for (const key of this.followed.keys()) this.drop(key);
  }

  private add(key: string, item: WindowSymbol) {
    const stops: (() => void)[] = [];
    const own: Followed = { item, stops, ticker: undefined };
    this.followed.set(key, own);
    this.expect(key);
    const listed = { market: item.type, symbol: item.symbol };
    stops.push(
      watchTicker(listed, (ticker) => {
        // Keep the last price if the stream is only interrupted for a moment. The window shows when
        // the connection is lost for longer.
        if (!ticker?.isLive) return;
        own.ticker = ticker;
        this.expect(key);
      }),
    );
    // The value in the user's currency also changes with the price of the quote coin.
    const dollarPair = dollarPairOf(item.quote);
    if (dollarPair) {
      stops.push(watchTicker({ market: 'spot', symbol: dollarPair }, () => this.expect(key)));
    }
  }

  private drop(key: string) {
    for (const stop of this.followed.get(key)?.stops ?? []) stop();
    this.followed.delete(key);
    this.sent.delete(key);
  }

  private expect(key: string) {
    if (this.changed.size === 0) this.changedAt = performance.now();
    this.changed.add(key);
    this.timer ??= setTimeout(() => this.flush(), PAUSE_MS);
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
      if (this.sent.get(key) === text) continue;
      this.sent.set(key, text);
      payloads.push(payload);
    }
    this.changed.clear();
    if (payloads.length > 0) this.send(payloads);
  }
}
