import type { StoreApi } from 'zustand/vanilla';
import { errorText, log } from '@/platform/log';
import { readStoredJson, writeStoredJson } from '@/platform/storage';
import type { MarketType } from '../MarketType';
import { futuresInfo } from './futuresInfo';
import type { MarketInfo } from './MarketInfo';
import type { MarketSymbol } from './MarketSymbol';
import { spotInfo } from './spotInfo';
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

/** Shows the symbols that were kept from an earlier run. */
export const restoreSymbols = (market: MarketType) => loads[market].restore();

function loader<Info>(info: MarketInfo<Info>, market: MarketType) {
  let underWay: Promise<boolean> | null = null;

  function publish(answer: Info | null): answer is Info {
    try {
      if (answer) info.publish(answer);
      return answer !== null;
    } catch (error) {
      log.error(`${market} symbols: ${errorText(error)}`);
      return false;
    }
  }

  async function load() {
    const answer = await info.fetch();
    const loaded = publish(answer);
    if (loaded) writeStoredJson(info.storedKey, answer);
    else reportNoSymbols(market);
    return loaded;
  }

  return {
    restore: () => void publish(readStoredJson(info.storedKey, info.read, null)),
    /** Who asks while an answer is under way gets the same one. */
    reload() {
      underWay ??= load().finally(() => {
        underWay = null;
      });
      return underWay;
    },
  };
}
