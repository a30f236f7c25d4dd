import { findSymbol, splitSymbolName } from '@/data/markets';
import { anything, integer, lenientList, optional, orElse, record, scalarText } from '@/lib/read';
import { post, type RequestSession, responseIsSuccess } from '@/net/http';
import { parseExchangeSymbol } from '../../marketSources';
import type { FavouritesApi } from './FavouriteList';
import { DEFAULT_GROUP, type Favourite, type FavouriteChange } from './favouriteChange';

const readEntry = record({
  symbol: optional(scalarText, ''),
  colorType: orElse(integer, DEFAULT_GROUP),
});
const readFavourites = record({ symbols: lenientList(readEntry) });

/**
 * Formats a symbol as "BTC/USDT". Doesn't use the coin's display name, as that can be the name of
 * another coin.
 */
function pairName(symbol: string): string {
  const { quote } = findSymbol('spot', symbol) ?? splitSymbolName(symbol);
  return quote && symbol.endsWith(quote) ? `${symbol.slice(0, -quote.length)}/${quote}` : symbol;
}

const pairNames = (symbols: readonly string[]) => symbols.map(pairName).join(',');

const FAVOURITES_PATH = '/spot/api/optional';

/** `next` is the list after the change. */
function requestFor(
  change: FavouriteChange,
  next: readonly Favourite[],
): [path: string, body: object] {
  switch (change.kind) {
    case 'set': {
      const { symbol } = change;
      const group = next.find((favourite) => favourite.symbol === symbol)?.group ?? DEFAULT_GROUP;
      const body = { operationType: '1', symbol, colorType: String(group) };
      return [`${FAVOURITES_PATH}/update_symbolV2`, body];
    }
    case 'add': {
      const symbols = pairNames(change.symbols);
      const body = { operationType: '3', symbols, colorType: String(DEFAULT_GROUP) };
      return [`${FAVOURITES_PATH}/update_symbol`, body];
    }
    case 'remove':
      return [
        `${FAVOURITES_PATH}/update_symbol`,
        { operationType: '2', symbols: pairName(change.symbol) },
      ];
    case 'arrange': {
      const symbols = pairNames(next.map(({ symbol }) => symbol));
      return [`${FAVOURITES_PATH}/reset_optional_symbol`, { operationType: '3', symbols }];
    }
  }
}

export const spotFavouritesApi = (session: RequestSession): FavouritesApi => ({
  async load() {
    const result = await post(`${FAVOURITES_PATH}/list_symbolV2`, {
      read: readFavourites,
      session,
    });
    if (!responseIsSuccess(result)) return null;
    return (result.data?.symbols ?? [])
      .filter(({ symbol }) => symbol !== '')
      .map(({ symbol, colorType }) => ({
        market: 'spot',
        symbol: parseExchangeSymbol(symbol),
        group: colorType || DEFAULT_GROUP,
      }));
  },
  sendsWholeList: ({ kind }) => kind === 'arrange',
  async save(change, next) {
    const [path, body] = requestFor(change, next);
    return responseIsSuccess(await post(path, { body, read: anything, session }));
  },
});
