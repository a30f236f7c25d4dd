import { onlineManager } from '@tanstack/react-query';
import { integer, optional, record } from '@/lib/read';
import { watchForeground } from '@/platform/appLifecycle';
import { onEverySecond } from '@/platform/ticks';
import { MARKET_TYPES, type MarketType } from './MarketType';
import { followMarket } from './marketSources';
import { reloadSymbols, restoreSymbols } from './symbols/loadSymbols';
import type { MarketSymbol } from './symbols/MarketSymbol';
import { markAsNew, symbolTables } from './symbols/symbolTables';
import { watchLaunches } from './watchLaunches';

/**
 * Pause before the first retry, which doubles up to `MAX_RETRY_DELAY_MS`. The response is large, so
 * one that can't be parsed must not be downloaded every few seconds.
 */
const FIRST_RETRY_DELAY_MS = 3000;
const MAX_RETRY_DELAY_MS = 60_000;
/**
 * Age at which the symbols are reloaded. `watchSymbolCounts` doesn't notice changed limits, or a
 * symbol that replaces another one.
 */
const MAX_AGE_MS = 10 * 60_000;

/** Resolves after `delay` milliseconds, or as soon as the exchange can be reached again. */
const waitForRetry = (delay: number) =>
  new Promise<void>((resolve) => {
    const end = () => {
      clearTimeout(timer);
      stopWatching();
      resolve();
    };
    const timer = setTimeout(end, delay);
    const stopWatching = onlineManager.subscribe((isOnline) => isOnline && end());
  });

/** Each market's message may contain only its own count. */
const readCounts = record({ spot_count: optional(integer), futures_count: optional(integer) });

/**
 * Shows the cached symbols, loads the current ones, and reloads them when the exchange's list
 * changes. Returns the function that stops all of this.
 */
export function startMarkets(): () => void {
  const lastLoadId = { spot: 0, future: 0 };
  /** A new call replaces an earlier one that is waiting for its next retry. */
  async function load(market: MarketType) {
    const loadId = ++lastLoadId[market];
    let delay = FIRST_RETRY_DELAY_MS;
    while (loadId === lastLoadId[market] && !(await reloadSymbols(market))) {
      await waitForRetry(delay);
      delay = Math.min(delay * 2, MAX_RETRY_DELAY_MS);
    }
  }
  for (const market of MARKET_TYPES) void restoreSymbols(market);
  const stops = [
    reloadStaleSymbols(load),
    watchSymbolCounts(load),
    ...MARKET_TYPES.map((market) =>
      watchLaunches<MarketSymbol>(
        () => symbolTables[market].getState().bySymbol.values(),
        () => load(market),
        (opened) => markAsNew(market, opened),
      ),
    ),
  ];
  return () => {
    for (const stop of stops) stop();
    for (const market of MARKET_TYPES) lastLoadId[market]++;
  };
}

type Load = (market: MarketType) => Promise<void>;

/**
 * Loads the symbols immediately, and again when they are older than `MAX_AGE_MS`. Checks that
 * only while the app is in the foreground.
 */
function reloadStaleSymbols(load: Load): () => void {
  let loadedAt = Number.NEGATIVE_INFINITY;
  const loadIfStale = () => {
    // Also reload if the phone's clock was set back: the response contains the exchange's time.
    if (Date.now() < loadedAt + MAX_AGE_MS && Date.now() >= loadedAt) return;
    loadedAt = Date.now();
    for (const market of MARKET_TYPES) void load(market);
  };
  loadIfStale();
  return onEverySecond(loadIfStale);
}

/** Reloads the symbols if the exchange reports another number of them than is loaded. */
function watchSymbolCounts(load: Load): () => void {
  const countAtLastReload: Partial<Record<MarketType, number>> = {};
  const reloadIfChanged = (market: MarketType, count: number) => {
    // The reported number can permanently differ from that of the loaded symbols, so reload only
    // once for each number.
    if (
      count === symbolTables[market].getState().bySymbol.size ||
      count === countAtLastReload[market]
    )
      return;
    countAtLastReload[market] = count;
    void load(market);
  };

  let stops: (() => void)[] = [];
  const unsubscribe = () => {
    for (const stop of stops) stop();
    stops = [];
  };
  const stopWatching = watchForeground((isForeground) => {
    unsubscribe();
    if (!isForeground) return;
    stops = MARKET_TYPES.map((market) =>
      followMarket(market, 'config_symbol_count', ({ tick }) => {
        const { spot_count: spot, futures_count: future } = readCounts(tick);
        const count = { spot, future }[market];
        if (count !== null) reloadIfChanged(market, count);
      }),
    );
  });
  return () => {
    stopWatching();
    unsubscribe();
  };
}
