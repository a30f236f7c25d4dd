import { onlineManager } from '@tanstack/react-query';
import { integer, optional, record } from '@/lib/read';
import { watchForeground } from '@/platform/appLifecycle';
import { onEverySecond } from '@/platform/ticks';
import { afterLaunch } from './afterLaunch';
import { MARKET_TYPES, type MarketType } from './MarketType';
import { followMarket } from './marketSources';
import { reloadSymbols, restoreSymbols } from './symbols/loadSymbols';
import type { MarketSymbol } from './symbols/MarketSymbol';
import { countAsNew, symbolTables } from './symbols/symbolTables';

/** An answer that can't be read is a large one: it isn't fetched every few seconds for long. */
const FIRST_RETRY_MS = 3000;
const LONGEST_RETRY_MS = 60_000;
/** Limits change, and a symbol that takes the place of another leaves their number as it was. */
const FRESH_TIME_MS = 10 * 60_000;

/** In so many milliseconds, or as soon as the exchange is back. */
const nextTry = (delay: number) =>
  new Promise<void>((resolve) => {
    const end = () => {
      clearTimeout(timer);
      stopWatching();
      resolve();
    };
    const timer = setTimeout(end, delay);
    const stopWatching = onlineManager.subscribe((isOnline) => isOnline && end());
  });

/** Each market may speak of itself alone. */
const readCounts = record({ spot_count: optional(integer), futures_count: optional(integer) });

/**
 * Shows the symbols of the last run, asks for today's until they have come, and keeps them in step
 * with what the exchange lists. Answers how to stop.
 */
export function startMarkets(): () => void {
  const lastTry = { spot: 0, future: 0 };
  /** Whoever asks again takes over from a try that is still waiting for its next turn. */
  async function load(market: MarketType) {
    const own = ++lastTry[market];
    let delay = FIRST_RETRY_MS;
    while (own === lastTry[market] && !(await reloadSymbols(market))) {
      await nextTry(delay);
      delay = Math.min(delay * 2, LONGEST_RETRY_MS);
    }
  }
  for (const market of MARKET_TYPES) void restoreSymbols(market);
  const ends = [
    keepFresh(load),
    followCounts(load),
    ...MARKET_TYPES.map((market) =>
      afterLaunch<MarketSymbol>(
        () => symbolTables[market].getState().bySymbol.values(),
        () => load(market),
        (opened) => countAsNew(market, opened),
      ),
    ),
  ];
  return () => {
    for (const end of ends) end();
    for (const market of MARKET_TYPES) lastTry[market]++;
  };
}

type Load = (market: MarketType) => Promise<void>;

/** Loads at once, and again when what was loaded is old: seconds only count while the app is in front. */
function keepFresh(load: Load): () => void {
  let loadedAt = Number.NEGATIVE_INFINITY;
  const loadIfOld = () => {
    // The exchange's clock comes with them: when the phone's was set back, that is needed at once.
    if (Date.now() < loadedAt + FRESH_TIME_MS && Date.now() >= loadedAt) return;
    loadedAt = Date.now();
    for (const market of MARKET_TYPES) void load(market);
  };
  loadIfOld();
  return onEverySecond(loadIfOld);
}

/** The exchange tells how many symbols it lists; another number than ours means that ours are old. */
function followCounts(load: Load): () => void {
  const asked: Partial<Record<MarketType, number>> = {};
  const compare = (market: MarketType, count: number) => {
    // What it counts may differ from what it lists: one look for each number is enough.
    if (count === symbolTables[market].getState().bySymbol.size || count === asked[market]) return;
    asked[market] = count;
    void load(market);
  };

  let ends: (() => void)[] = [];
  const leave = () => {
    for (const end of ends) end();
    ends = [];
  };
  const stopWatching = watchForeground((foreground) => {
    leave();
    if (!foreground) return;
    ends = MARKET_TYPES.map((market) =>
      followMarket(market, 'config_symbol_count', ({ tick }) => {
        const { spot_count: spot, futures_count: future } = readCounts(tick);
        const count = { spot, future }[market];
        if (count !== null) compare(market, count);
      }),
    );
  });
  return () => {
    stopWatching();
    leave();
  };
}
