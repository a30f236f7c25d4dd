import { onlineManager } from '@tanstack/react-query';
import { LiveStore, useLiveValue } from '@/data/live';
import { dictionary, list, optional, orElse, record, textForm } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import { watchForeground } from '@/platform/appLifecycle';
import { errorText, log } from '@/platform/log';
import type { MarketType } from './MarketType';
import { candlePathOf, sentNameOf, symbolOfSentName } from './marketSources';

/** Hourly closing prices of the last day, the oldest first. */
export type MiniChart = readonly string[];

const readCandle = orElse(record({ close: optional(textForm, '') }), { close: '' });
const read = dictionary(orElse(record({ data: list(readCandle) }), { data: [] }));

/** By symbol; those that the exchange doesn't know are missing. */
export async function fetchMiniCharts(
  market: MarketType,
  symbols: readonly string[],
): Promise<ReadonlyMap<string, MiniChart>> {
  const names = symbols.map((symbol) => sentNameOf({ market, symbol })).join(',');
  const query = { symbols: names, scaleType: '60min', limit: '24', endIdx: '' };
  const answer = await get(`${candlePathOf(market)}/batch`, { host: 'kline', query, read });
  return new Map(
    Object.entries(dataOrThrow(answer)).map(([name, { data }]) => [
      symbolOfSentName(name),
      data.map(({ close }) => close).filter(Boolean),
    ]),
  );
}

/** Rows that appear together share one request. */
const GATHER_TIME_MS = 50;
const MOST_AT_ONCE = 100;
const RETRY_DELAY_MS = 2000;
const MOST_RETRIES = 20;
/** The points are an hour apart. */
const FRESH_TIME_MS = 10 * 60_000;
/** Several reasons to ask anew, one after the other, are one. */
const RENEWED_MS = 10_000;

/** The little price lines of one market, fetched for the rows that are shown. */
export class MiniCharts {
  readonly store = new LiveStore<MiniChart>((symbol) => this.ask(symbol));
  private readonly shown = new Set<string>();
  private readonly waiting = new Set<string>();
  private readonly loadedAt = new Map<string, number>();
  private timer: ReturnType<typeof setTimeout> | null = null;
  private retries = 0;

  constructor(private readonly market: MarketType) {}

  private ask(symbol: string): () => void {
    this.shown.add(symbol);
    const age = Date.now() - (this.loadedAt.get(symbol) ?? Number.NEGATIVE_INFINITY);
    if (age > FRESH_TIME_MS) {
      this.waiting.add(symbol);
      this.loadSoon(GATHER_TIME_MS);
    }
    return () => {
      this.shown.delete(symbol);
      this.waiting.delete(symbol);
    };
  }

  /** Asks anew for the lines that are shown, and for the others as soon as they are. */
  renew() {
    const latest = Date.now() - RENEWED_MS;
    for (const [symbol, at] of this.loadedAt) if (at <= latest) this.loadedAt.delete(symbol);
    for (const symbol of this.shown) if (!this.loadedAt.has(symbol)) this.waiting.add(symbol);
    if (this.waiting.size > 0) this.loadSoon(GATHER_TIME_MS);
  }

  /** One request at a time: the timer stays set until its answer has come. */
  private loadSoon(delay: number) {
    this.timer ??= setTimeout(async () => {
      const next = await this.load([...this.waiting].slice(0, MOST_AT_ONCE));
      this.timer = null;
      if (this.waiting.size > 0 && next !== null) this.loadSoon(next);
    }, delay);
  }

  /** Answers when to go on; null for not by itself. */
  private async load(symbols: readonly string[]): Promise<number | null> {
    if (symbols.length === 0) return null;
    try {
      const charts = await fetchMiniCharts(this.market, symbols);
      if (charts.size === 0) throw new Error('返回的数据为空');
      for (const [symbol, chart] of charts) this.store.set(symbol, chart);
      for (const symbol of symbols) {
        this.waiting.delete(symbol);
        this.loadedAt.set(symbol, Date.now());
      }
      this.retries = 0;
      return GATHER_TIME_MS;
    } catch (error) {
      log.warning(`获取K线数据失败 (${this.market}): ${errorText(error)}`);
      this.retries = this.retries < MOST_RETRIES ? this.retries + 1 : 0;
      return this.retries > 0 ? RETRY_DELAY_MS : null;
    }
  }
}

const miniCharts = { spot: new MiniCharts('spot'), future: new MiniCharts('future') };

/** For who asks anew for the prices beside them. */
export function renewMiniCharts() {
  for (const charts of Object.values(miniCharts)) charts.renew();
}
watchForeground((isInFront) => isInFront && renewMiniCharts());
onlineManager.subscribe((isOnline) => isOnline && renewMiniCharts());

/** The closing prices of the last 24 hours, for the little line beside a symbol. */
export const useMiniChart = (market: MarketType, symbol: string): MiniChart | undefined =>
  useLiveValue(miniCharts[market].store, symbol);
