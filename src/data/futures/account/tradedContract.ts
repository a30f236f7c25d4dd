import {
  findSymbol,
  loadedSymbols,
  type SymbolTable,
  useSymbol,
  useSymbolTable,
  watchSymbolTable,
} from '@/data/markets';
import { text } from '@/lib/read';
import { type StoredSetting, storedSetting, useStoredSetting } from '@/platform/storage';
import type { Contract } from './settingsQueries';

const DEFAULT_QUOTE = 'USDT';

/** Coins that contracts are settled in. Each has its own trade page. */
export const FUTURES_QUOTES = ['USDT', 'USDC'] as const;
export type FuturesQuote = (typeof FUTURES_QUOTES)[number];

const isFuturesQuote = (coin: string): coin is FuturesQuote =>
  FUTURES_QUOTES.some((quote) => quote === coin);

const defaultSymbol = (quote: string) => `BTC${quote}`;

/** Symbol of the contract that was chosen last, and of the last one for each quote coin. */
const lastTraded = storedSetting(
  'cacheKey_SymbolName_coinType2',
  text,
  defaultSymbol(DEFAULT_QUOTE),
  {
    of: 'user',
  },
);
const lastByQuote: Readonly<Record<FuturesQuote, StoredSetting<string>>> = {
  USDT: storedSetting('cacheKey_SymbolName_quote_USDT', text, defaultSymbol('USDT'), {
    of: 'user',
  }),
  USDC: storedSetting('cacheKey_SymbolName_quote_USDC', text, defaultSymbol('USDC'), {
    of: 'user',
  }),
};

type Contracts = SymbolTable<'future'>['bySymbol'];

/**
 * Returns `symbol`, or a replacement if it is no longer listed: the BTC contract of the same quote
 * coin, or else the first one listed.
 */
function listedOrReplacement(symbol: string, quote: string, contracts: Contracts): string {
  if (contracts.get(symbol)?.quote === quote || contracts.size === 0) return symbol;
  const replacement = defaultSymbol(quote);
  if (contracts.has(replacement)) return replacement;
  return (
    [...contracts.values()].find((contract) => contract.quote === quote)?.symbol ?? replacement
  );
}

const displayedSymbol = (symbol: string, contracts: Contracts) =>
  listedOrReplacement(symbol, contracts.get(symbol)?.quote ?? DEFAULT_QUOTE, contracts);

/** Returns the contract on the futures trade page: BTCUSDT. */
function useFuturesSymbol(): string {
  const symbol = useStoredSetting(lastTraded);
  return useSymbolTable('future', ({ bySymbol }) => displayedSymbol(symbol, bySymbol));
}

/** Undefined until the contracts are loaded. */
export const useTradedContract = (): Contract | undefined =>
  useSymbol('future', useFuturesSymbol());

/**
 * Returns the current data of a contract, for sheets that stay open while the exchange may change
 * the contract.
 */
export const useLatestContract = (opened: Contract): Contract =>
  useSymbol('future', opened.symbol) ?? opened;

const listeners = new Set<() => void>();
const notifyListeners = () => {
  for (const listener of listeners) listener();
};

/**
 * Contract that a link has requested, but that isn't in the list yet. The current contract stays
 * until then.
 */
let requestedSymbol: string | null = null;

watchSymbolTable('future', ({ bySymbol }, before) => {
  const symbol = lastTraded.get();
  if (displayedSymbol(symbol, bySymbol) !== displayedSymbol(symbol, before.bySymbol))
    notifyListeners();
  if (requestedSymbol && bySymbol.has(requestedSymbol)) selectFuturesSymbol(requestedSymbol);
});

export const currentFuturesSymbol = () =>
  displayedSymbol(lastTraded.get(), loadedSymbols('future'));

/**
 * Calls the listener when another contract is chosen, or when one that is no longer listed is
 * replaced.
 */
export const onFuturesSymbolChange = (listener: () => void) => void listeners.add(listener);

export function selectFuturesSymbol(symbol: string) {
  const contract = findSymbol('future', symbol);
  requestedSymbol = contract ? null : symbol;
  if (!contract) return;
  // Notify listeners before the contract changes, so that no view shows the new contract with data
  // of the previous one.
  if (symbol !== currentFuturesSymbol()) notifyListeners();
  // Save the contract even if it is already displayed: it may only be the replacement of another
  // one.
  lastTraded.set(symbol);
  if (isFuturesQuote(contract.quote)) lastByQuote[contract.quote].set(symbol);
}

/** Switches to the last contract of this quote coin. */
export const selectFuturesQuote = (quote: FuturesQuote) =>
  selectFuturesSymbol(
    listedOrReplacement(lastByQuote[quote].get(), quote, loadedSymbols('future')),
  );
