import {
  findSymbol,
  knownSymbols,
  onSymbolTable,
  type SymbolTable,
  useSymbol,
  useSymbolTable,
} from '@/data/markets';
import { text } from '@/lib/read';
import { type StoredSetting, storedSetting, useStoredSetting } from '@/platform/storage';
import type { Contract } from './settingsQueries';

const USUAL_QUOTE = 'USDT';

/** Coins that contracts are settled in. Each has its own trade page. */
export const FUTURES_QUOTES = ['USDT', 'USDC'] as const;
export type FuturesQuote = (typeof FUTURES_QUOTES)[number];

const isFuturesQuote = (coin: string): coin is FuturesQuote =>
  FUTURES_QUOTES.some((quote) => quote === coin);

const usualContract = (quote: string) => `BTC${quote}`;

/** Contract that was chosen last, and the last one of each quote coin. */
const lastTraded = storedSetting(
  'cacheKey_SymbolName_coinType2',
  text,
  usualContract(USUAL_QUOTE),
  {
    of: 'user',
  },
);
const lastOf: Readonly<Record<FuturesQuote, StoredSetting<string>>> = {
  USDT: storedSetting('cacheKey_SymbolName_quote_USDT', text, usualContract('USDT'), {
    of: 'user',
  }),
  USDC: storedSetting('cacheKey_SymbolName_quote_USDC', text, usualContract('USDC'), {
    of: 'user',
  }),
};

type Contracts = SymbolTable<'future'>['bySymbol'];

/**
 * Returns `symbol`, or a replacement if it is no longer listed: the BTC contract of the same quote
 * coin, or else the first one listed.
 */
function listed(symbol: string, quote: string, contracts: Contracts): string {
  if (contracts.get(symbol)?.quote === quote || contracts.size === 0) return symbol;
  const usual = usualContract(quote);
  if (contracts.has(usual)) return usual;
  return [...contracts.values()].find((one) => one.quote === quote)?.symbol ?? usual;
}

const traded = (symbol: string, contracts: Contracts) =>
  listed(symbol, contracts.get(symbol)?.quote ?? USUAL_QUOTE, contracts);

/** Returns the contract on the futures trade page: BTCUSDT. */
function useFuturesSymbol(): string {
  const symbol = useStoredSetting(lastTraded);
  return useSymbolTable('future', ({ bySymbol }) => traded(symbol, bySymbol));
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
const tellOfChange = () => {
  for (const listener of listeners) listener();
};

/**
 * Contract that a link has requested, but that isn't in the list yet. The current contract stays
 * until then.
 */
let awaited: string | null = null;

onSymbolTable('future', ({ bySymbol }, before) => {
  const symbol = lastTraded.get();
  if (traded(symbol, bySymbol) !== traded(symbol, before.bySymbol)) tellOfChange();
  if (awaited && bySymbol.has(awaited)) selectFuturesSymbol(awaited);
});

export const currentFuturesSymbol = () => traded(lastTraded.get(), knownSymbols('future'));

/**
 * Calls the listener when another contract is chosen, or when one that is no longer listed is
 * replaced.
 */
export const onFuturesSymbolChange = (listener: () => void) => void listeners.add(listener);

export function selectFuturesSymbol(symbol: string) {
  const contract = findSymbol('future', symbol);
  awaited = contract ? null : symbol;
  if (!contract) return;
  // Notify listeners before the contract changes, so that no view shows the new contract with data
  // of the previous one.
  if (symbol !== currentFuturesSymbol()) tellOfChange();
  // Save the contract even if it is already displayed: it may only be the replacement of another
  // one.
  lastTraded.set(symbol);
  if (isFuturesQuote(contract.quote)) lastOf[contract.quote].set(symbol);
}

/** Switches to the last contract of this quote coin. */
export const selectFuturesQuote = (quote: FuturesQuote) =>
  selectFuturesSymbol(listed(lastOf[quote].get(), quote, knownSymbols('future')));
