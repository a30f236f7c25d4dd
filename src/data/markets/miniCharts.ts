import { onlineManager } from '@tanstack/react-query';
import { LiveStore, useLiveValue } from '@/data/live';
import { dictionary, list, optional, orElse, record, scalarText } from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import { watchForeground } from '@/platform/appLifecycle';
import { describeError, log } from '@/platform/log';
import type { MarketType } from './MarketType';
import { candlePathOf, exchangeSymbolOf, parseExchangeSymbol } from './marketSources';

/** Hourly closing prices of the last 24 hours, oldest first. */
export type MiniChart = readonly string[];

const readCandle = orElse(record({ close: optional(scalarText, '') }), { close: '' });
const read = dictionary(orElse(record({ data: list(readCandle) }), { data: [] }));

/** Returns the charts by symbol. Symbols that the exchange doesn't know are missing. */
export async function fetchMiniCharts(
  market: MarketType,
  symbols: readonly string[],
): Promise<ReadonlyMap<string, MiniChart>> {
  const names = symbols.map((symbol) => exchangeSymbolOf({ market, symbol })).join(',');
  const query = { symbols: names, scaleType: '60min', limit: '24', endIdx: '' };
  const answer = await get(`${candlePathOf(market)}/batch`, { host: 'kline', query, read });
  return new Map(
    Object.entries(dataOrThrow(answer)).map(([name, { data }]) => [
      parseExchangeSymbol(name),
      data.map(({ close }) => close).filter(Boolean),
    ]),
  );
}

/** Time to wait for further rows, so that they share one request. */
const GATHER_TIME_MS = 50;
const MOST_AT_ONCE = 100;
const RETRY_DELAY_MS = 2000;
const MOST_RETRIES = 20;
/** Age at which a chart is reloaded when it is displayed again. Its points are an hour apart. */
const FRESH_TIME_MS = 10 * 60_000;
/**
 * `renew` skips charts that are younger than this, as it is often called several times in a row.
 */
const RENEWED_MS = 10_000;

/** Mini charts of one market. Only those of displayed rows are loaded. */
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

  /** Reloads the displayed charts now, and the others when they are displayed again. */
  renew() {
    const latest = Date.now() - RENEWED_MS;
    for (const [symbol, at] of this.loadedAt) if (at <= latest) this.loadedAt.delete(symbol);
    for (const symbol of this.shown) if (!this.loadedAt.has(symbol)) this.waiting.add(symbol);
    if (this.waiting.size > 0) this.loadSoon(GATHER_TIME_MS);
  }

  /** Sends one request at a time: `timer` stays set until the response has arrived. */
  private loadSoon(delay: number) {
    this.timer ??= setTimeout(async () => {
      const next = await this.load([...this.waiting].slice(0, MOST_AT_ONCE));
      this.timer = null;
      if (this.waiting.size > 0 && next !== null) this.loadSoon(next);
    }, delay);
  }

  /**
   * Returns the pause before the next request. Null if there is nothing to load, or after too many
   * failures.
   */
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
      log.warning(`获取K线数据失败 (${this.market}): ${describeError(error)}`);
      this.retries = this.retries < MOST_RETRIES ? this.retries + 1 : 0;
      return this.retries > 0 ? RETRY_DELAY_MS : null;
    }
  }
}

const miniCharts = { spot: new MiniCharts('spot'), future: new MiniCharts('future') };

/** For lists that reload their prices: reloads the mini charts next to them. */
export function renewMiniCharts() {
  for (const charts of Object.values(miniCharts)) charts.renew();
}
watchForeground((isInFront) => isInFront && renewMiniCharts());
onlineManager.subscribe((isOnline) => isOnline && renewMiniCharts());

/** Returns the data of a symbol's mini chart. Undefined until it is loaded. */
export const useMiniChart = (market: MarketType, symbol: string): MiniChart | undefined =>
  useLiveValue(miniCharts[market].store, symbol);
