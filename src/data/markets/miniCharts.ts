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
const readCharts = dictionary(orElse(record({ data: list(readCandle) }), { data: [] }));

/** Returns the charts by symbol. Symbols that the exchange doesn't know are missing. */
export async function fetchMiniCharts(
  market: MarketType,
  symbols: readonly string[],
): Promise<ReadonlyMap<string, MiniChart>> {
  const names = symbols.map((symbol) => exchangeSymbolOf({ market, symbol })).join(',');
  const query = { symbols: names, scaleType: '60min', limit: '24', endIdx: '' };
  const response = await get(`${candlePathOf(market)}/batch`, {
    host: 'kline',
    query,
    read: readCharts,
  });
  return new Map(
    Object.entries(dataOrThrow(response)).map(([name, { data }]) => [
      parseExchangeSymbol(name),
      data.map(({ close }) => close).filter(Boolean),
    ]),
  );
}

/** Time to wait for further rows, so that they share one request. */
const BATCH_DELAY_MS = 50;
const MAX_SYMBOLS_PER_REQUEST = 100;
const RETRY_DELAY_MS = 2000;
const MAX_RETRIES = 20;
/** Age at which a chart is reloaded when it is displayed again. Its points are an hour apart. */
const MAX_AGE_MS = 10 * 60_000;
/**
 * `reload` skips charts that are younger than this, as it is often called several times in a row.
 */
const MIN_RELOAD_AGE_MS = 10_000;

/** Mini charts of one market. Only those of displayed rows are loaded. */
export class MiniCharts {
  readonly store = new LiveStore<MiniChart>((symbol) => this.open(symbol));
  private readonly displayed = new Set<string>();
  private readonly queued = new Set<string>();
  private readonly loadedAt = new Map<string, number>();
  private timer: ReturnType<typeof setTimeout> | null = null;
  private retries = 0;

  constructor(private readonly market: MarketType) {}

  private open(symbol: string): () => void {
    this.displayed.add(symbol);
    const age = Date.now() - (this.loadedAt.get(symbol) ?? Number.NEGATIVE_INFINITY);
    if (age > MAX_AGE_MS) {
      this.queued.add(symbol);
      this.scheduleLoad(BATCH_DELAY_MS);
    }
    return () => {
      this.displayed.delete(symbol);
      this.queued.delete(symbol);
    };
  }

  /** Reloads the displayed charts now, and the others when they are displayed again. */
  reload() {
    const latest = Date.now() - MIN_RELOAD_AGE_MS;
    for (const [symbol, at] of this.loadedAt) if (at <= latest) this.loadedAt.delete(symbol);
    for (const symbol of this.displayed) if (!this.loadedAt.has(symbol)) this.queued.add(symbol);
    if (this.queued.size > 0) this.scheduleLoad(BATCH_DELAY_MS);
  }

  /** Sends one request at a time: `timer` stays set until the response has arrived. */
  private scheduleLoad(delay: number) {
    this.timer ??= setTimeout(async () => {
      const nextDelay = await this.load([...this.queued].slice(0, MAX_SYMBOLS_PER_REQUEST));
      this.timer = null;
      if (this.queued.size > 0 && nextDelay !== null) this.scheduleLoad(nextDelay);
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
        this.queued.delete(symbol);
        this.loadedAt.set(symbol, Date.now());
      }
      this.retries = 0;
      return BATCH_DELAY_MS;
    } catch (error) {
      log.warning(`获取K线数据失败 (${this.market}): ${describeError(error)}`);
      this.retries = this.retries < MAX_RETRIES ? this.retries + 1 : 0;
      return this.retries > 0 ? RETRY_DELAY_MS : null;
    }
  }
}

const miniCharts = { spot: new MiniCharts('spot'), future: new MiniCharts('future') };

/** For lists that reload their prices: reloads the mini charts next to them. */
export function reloadMiniCharts() {
  for (const charts of Object.values(miniCharts)) charts.reload();
}
watchForeground((isForeground) => isForeground && reloadMiniCharts());
onlineManager.subscribe((isOnline) => isOnline && reloadMiniCharts());

/** Returns the data of a symbol's mini chart. Undefined until it is loaded. */
export const useMiniChart = (market: MarketType, symbol: string): MiniChart | undefined =>
  useLiveValue(miniCharts[market].store, symbol);
