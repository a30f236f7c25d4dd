import type { StoreApi } from 'zustand/vanilla';
import { HOUR } from '@/lib/dates';
import { anything } from '@/lib/read';
import { post } from '@/net/http';
import { errorText, log } from '@/platform/log';
import { keepAnswer, keptAnswer, openKeptAnswers } from '@/platform/storage';
import type { MarketType } from '../MarketType';
import type { MarketSymbol } from './MarketSymbol';
import { futuresInfo, type MarketInfo, spotInfo } from './marketInfo';
import { reportNoSymbols, type SymbolTable, symbolTables } from './symbolTables';

const loads = { spot: loader(spotInfo, 'spot'), future: loader(futuresInfo, 'future') };

/** Asks the exchange for the symbols anew; answers whether they have come. */
export const reloadSymbols = (market: MarketType): Promise<boolean> => loads[market].reload();

/** For code outside views that can't go on without the symbols; empty when they can't be had. */
export async function loadedSymbols<Market extends MarketType>(
  market: Market,
): Promise<ReadonlyMap<string, MarketSymbol<Market>>> {
  const table: StoreApi<SymbolTable<Market>> = symbolTables[market];
  if (table.getState().bySymbol.size === 0) await reloadSymbols(market);
  return table.getState().bySymbol;
}

const loadedAt = { spot: Number.NEGATIVE_INFINITY, future: Number.NEGATIVE_INFINITY };

/**
 * Whether the exchange itself has told the symbols lately. Those of the last run are there to look at:
 * what a contract holds may have changed since.
 */
export const areSymbolsFresh = (market: MarketType) => Date.now() - loadedAt[market] < HOUR;

/** Shows the symbols that were kept from an earlier run. */
export const restoreSymbols = (market: MarketType): Promise<void> => loads[market].restore();

/** Taking hundreds of symbols in at one go would hold up the screen. */
const pause = () => new Promise((resolve) => setTimeout(resolve));

function loader<Info>(source: MarketInfo<Info>, market: MarketType) {
  let underWay: Promise<boolean> | null = null;

  async function load(): Promise<boolean> {
    const { data } = await post(source.path, { read: anything });
    if (data === null) return false;
    source.hear?.(data);
    await pause();
    const info = source.read(data);
    await pause();
    source.publish(info);
    loadedAt[market] = Date.now();
    void keepAnswer(source.storedKey, source.toKeep(info));
    return true;
  }

  async function tryToLoad() {
    const isLoaded = await load().catch((error) => {
      log.error(`${market} symbols: ${errorText(error)}`);
      return false;
    });
    if (!isLoaded) reportNoSymbols(market);
    return isLoaded;
  }

  return {
    async restore() {
      await openKeptAnswers();
      // The exchange may have been faster.
      if (symbolTables[market].getState().bySymbol.size > 0) return;
      const copy = keptAnswer(source.storedKey, source.read);
      try {
        if (copy) source.publish(copy);
      } catch (error) {
        log.warning(`${market} symbols of the last run: ${errorText(error)}`);
      }
    },
    /** Who asks while an answer is under way gets the same one. */
    reload() {
      underWay ??= tryToLoad().finally(() => {
        underWay = null;
      });
      return underWay;
    },
  };
}
