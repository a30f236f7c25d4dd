import type { StoreApi } from 'zustand/vanilla';
import { HOUR } from '@/lib/dates';
import { anything } from '@/lib/read';
import { post } from '@/net/http';
import { describeError, log } from '@/platform/log';
import { cachedResponse, cacheResponse, loadCachedResponses } from '@/platform/storage';
import type { MarketType } from '../MarketType';
import type { MarketSymbol } from './MarketSymbol';
import { futuresInfo, type MarketInfo, spotInfo } from './marketInfo';
import { reportLoadFailure, type SymbolTable, symbolTables } from './symbolTables';

const loaders = {
  spot: createLoader(spotInfo, 'spot'),
  future: createLoader(futuresInfo, 'future'),
};

/** Loads the symbols from the exchange. Returns whether that succeeded. */
export const reloadSymbols = (market: MarketType): Promise<boolean> => loaders[market].reload();

/**
 * For code outside React: returns the symbols, after loading them if necessary. Empty if they can't
 * be loaded.
 */
export async function loadSymbols<Market extends MarketType>(
  market: Market,
): Promise<ReadonlyMap<string, MarketSymbol<Market>>> {
  const table: StoreApi<SymbolTable<Market>> = symbolTables[market];
  if (table.getState().bySymbol.size === 0) await reloadSymbols(market);
  return table.getState().bySymbol;
}

const loadedAt = { spot: Number.NEGATIVE_INFINITY, future: Number.NEGATIVE_INFINITY };

/**
 * Returns whether the symbols were loaded from the exchange in the last hour. Cached ones are fine
 * for display, but the size of a contract may have changed since.
 */
export const areSymbolsFresh = (market: MarketType) => Date.now() - loadedAt[market] < HOUR;

/** Shows the symbols that were cached by an earlier run. */
export const restoreSymbols = (market: MarketType): Promise<void> => loaders[market].restore();

/**
 * Lets the browser render in between, as processing hundreds of symbols at a time blocks the page.
 */
const yieldToBrowser = () => new Promise((resolve) => setTimeout(resolve));

function createLoader<Info>(source: MarketInfo<Info>, market: MarketType) {
  let pendingLoad: Promise<boolean> | null = null;

  async function load(): Promise<boolean> {
    const { data } = await post(source.path, { read: anything });
    if (data === null) return false;
    source.onResponse?.(data);
    await yieldToBrowser();
    const info = source.read(data);
    await yieldToBrowser();
    source.publish(info);
    loadedAt[market] = Date.now();
    void cacheResponse(source.storedKey, source.toCache(info));
    return true;
  }

  async function tryToLoad() {
    const isLoaded = await load().catch((error) => {
      log.error(`Loading the ${market} symbols failed: ${describeError(error)}`);
      return false;
    });
    if (!isLoaded) reportLoadFailure(market);
    return isLoaded;
  }

  return {
    async restore() {
      await loadCachedResponses();
      // The exchange's response may have arrived first.
      if (symbolTables[market].getState().bySymbol.size > 0) return;
      const cached = cachedResponse(source.storedKey, source.read);
      try {
        if (cached) source.publish(cached);
      } catch (error) {
        log.warning(`Restoring the cached ${market} symbols failed: ${describeError(error)}`);
      }
    },
    /** Callers share a request that is already in flight. */
    reload() {
      pendingLoad ??= tryToLoad().finally(() => {
        pendingLoad = null;
      });
      return pendingLoad;
    },
  };
}
