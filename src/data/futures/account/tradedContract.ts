import {
  findSymbol,
  knownSymbols,
  onSymbolTable,
  type SymbolTable,
  useSymbol,
  useSymbolTable,
} from '@/data/markets';
import { text } from '@/lib/read';
import { type StoredChoice, storedChoice, useChoice } from '@/platform/storage';
import type { Contract } from './settingsQueries';

const USUAL_QUOTE = 'USDT';

/** The coins that contracts are settled in, each with a trade page of its own. */
export const FUTURES_QUOTES = ['USDT', 'USDC'] as const;
export type FuturesQuote = (typeof FUTURES_QUOTES)[number];

const isFuturesQuote = (coin: string): coin is FuturesQuote =>
  FUTURES_QUOTES.some((quote) => quote === coin);

const usualContract = (quote: string) => `BTC${quote}`;

/** The contract that was traded last, and the last one of each coin. */
const lastTraded = storedChoice('cacheKey_SymbolName_coinType2', text, usualContract(USUAL_QUOTE), {
  of: 'user',
});
const lastOf: Readonly<Record<FuturesQuote, StoredChoice<string>>> = {
  USDT: storedChoice('cacheKey_SymbolName_quote_USDT', text, usualContract('USDT'), { of: 'user' }),
  USDC: storedChoice('cacheKey_SymbolName_quote_USDC', text, usualContract('USDC'), { of: 'user' }),
};

type Contracts = SymbolTable<'future'>['bySymbol'];

/** The usual one, or else the first of its coin, stands in for a contract that is no longer listed. */
function listed(symbol: string, quote: string, contracts: Contracts): string {
  if (contracts.get(symbol)?.quote === quote || contracts.size === 0) return symbol;
  const usual = usualContract(quote);
  if (contracts.has(usual)) return usual;
  return [...contracts.values()].find((one) => one.quote === quote)?.symbol ?? usual;
}

const traded = (symbol: string, contracts: Contracts) =>
  listed(symbol, contracts.get(symbol)?.quote ?? USUAL_QUOTE, contracts);

/** The contract that the futures trade page shows: BTCUSDT. */
function useFuturesSymbol(): string {
  const symbol = useChoice(lastTraded);
  return useSymbolTable('future', ({ bySymbol }) => traded(symbol, bySymbol));
}

/** Undefined until the contracts are loaded. */
export const useTradedContract = (): Contract | undefined =>
  useSymbol('future', useFuturesSymbol());

/** For what stays open while the exchange may change the contract: as it is now. */
export const usePresentContract = (opened: Contract): Contract =>
  useSymbol('future', opened.symbol) ?? opened;

const listeners = new Set<() => void>();
const tellOfChange = () => {
  for (const listener of listeners) listener();
};

/** Asked for by a link before its contract is known: until then the present one stays. */
let awaited: string | null = null;

onSymbolTable('future', ({ bySymbol }, before) => {
  const symbol = lastTraded.get();
  if (traded(symbol, bySymbol) !== traded(symbol, before.bySymbol)) tellOfChange();
  if (awaited && bySymbol.has(awaited)) chooseFuturesSymbol(awaited);
});

export const currentFuturesSymbol = () => traded(lastTraded.get(), knownSymbols('future'));

/** Tells when another contract is chosen, or takes the place of one that isn't listed any more. */
export const onFuturesSymbolChange = (listener: () => void) => void listeners.add(listener);

export function chooseFuturesSymbol(symbol: string) {
  const contract = findSymbol('future', symbol);
  awaited = contract ? null : symbol;
  if (!contract) return;
  // Before the contract changes: no view may see what belonged to the last one beside the new one.
  if (symbol !== currentFuturesSymbol()) tellOfChange();
  // Also what is shown already: it may only have stood in for another one.
  lastTraded.set(symbol);
  if (isFuturesQuote(contract.quote)) lastOf[contract.quote].set(symbol);
}

/** Turns to the contract of that coin which was traded last. */
export const chooseFuturesQuote = (quote: FuturesQuote) =>
  chooseFuturesSymbol(listed(lastOf[quote].get(), quote, knownSymbols('future')));
