import { type Reader, record } from '@/lib/read';
import { code, plainText, records, wholeNumber } from './lenientReaders';

/** A symbol that the exchange has put on a tab. */
export interface TabSymbol {
  readonly symbol: string;
  /** "SPOT", "FUTURES", or empty for the tab's own market. */
  readonly marketType: string;
  readonly badge: string;
  readonly sort: number;
  readonly displayName: string;
}

export interface TabSymbols {
  readonly pinnedSymbolList: readonly TabSymbol[];
  readonly excludedSymbolList: readonly TabSymbol[];
  readonly symbolList: readonly TabSymbol[];
}

const readSymbols = records(
  record<TabSymbol>({
    symbol: (value) => code(value).replaceAll('-', ''),
    marketType: code,
    badge: plainText,
    sort: wholeNumber,
    displayName: plainText,
  }),
);

export const readTabSymbols: Reader<TabSymbols> = record({
  pinnedSymbolList: readSymbols,
  excludedSymbolList: readSymbols,
  symbolList: readSymbols,
});
