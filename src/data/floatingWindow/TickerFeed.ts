import { dollarPairOf } from '@/data/assets/display';
import { type FullTicker, watchTicker } from '@/data/markets';
import type { TickerPayload, WindowSymbol } from '@/windowPage/protocol';
import { tickerPayload } from './tickerPayload';
import { keyOf } from './windowSymbols';

/** What moves within this time leaves together. */
const PAUSE_MS = 100;

interface Followed {
  readonly item: WindowSymbol;
  readonly stops: readonly (() => void)[];
  ticker: FullTicker | undefined;
}

type Send = (payloads: readonly TickerPayload[]) => void;

/** Supplies the window with prices, also while the app itself is in the background. */
export class TickerFeed {
  private readonly followed = new Map<string, Followed>();
  /** What the window shows of each pair. */
  private readonly sent = new Map<string, string>();
  private readonly changed = new Set<string>();
  private changedAt = 0;
  private timer: ReturnType<typeof setTimeout> | undefined;

  /** `extras` adds what isn't a price: the candles of a card. */
  constructor(
    private readonly send: Send,
    private readonly extras: () => Partial<TickerPayload> = () => ({}),
  ) {}

  /** Follows these pairs from now on, and no others. */
  follow(items: readonly WindowSymbol[]) {
    const wanted = new Map(items.map((item) => [keyOf(item), item]));
    const left = [...this.followed].filter(([key]) => !wanted.has(key));
    for (const [key] of left) this.drop(key);
    // Should the window come back to a pair, it finds no old price there.
    if (left.length > 0) this.send(left.map(([, { item }]) => tickerPayload(item, undefined)));
    for (const [key, item] of wanted) if (!this.followed.has(key)) this.add(key, item);
  }

  /** Draws all pairs anew: the currency, the colours or the names are others. */
  redraw() {
    for (const key of this.followed.keys()) this.changed.add(key);
    this.flush();
  }

  /** Something about the pairs has changed that is no price. */
  note() {
    for (const key of this.followed.keys()) this.expect(key);
  }

  /** In the background timers are late: whoever comes by sends what has waited. */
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
        // A stream that is away for a moment takes no price away: the window tells if it stays away.
        if (!ticker?.isLive) return;
        own.ticker = ticker;
        this.expect(key);
      }),
    );
    // What a price in another coin is worth moves with that coin.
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
