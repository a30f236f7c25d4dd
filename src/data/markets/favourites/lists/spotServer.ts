import { findSymbol, splitSymbolName } from '@/data/markets';
import { anything, integer, lenientList, optional, orElse, record, textForm } from '@/lib/read';
import { post, type RequestSession, responseIsSuccess } from '@/net/http';
import { symbolOfSentName } from '../../marketSources';
import { type Change, type Favourite, FIRST_GROUP } from './changes';
import type { FavouriteServer } from './FavouriteList';

const readEntry = record({
  symbol: optional(textForm, ''),
  colorType: orElse(integer, FIRST_GROUP),
});
const readFavourites = record({ symbols: lenientList(readEntry) });

/** BTC/USDT: by the letters of the symbol, as a renamed coin can be shown by the name of another one. */
function pairName(symbol: string): string {
  const { quote } = findSymbol('spot', symbol) ?? splitSymbolName(symbol);
  return quote && symbol.endsWith(quote) ? `${symbol.slice(0, -quote.length)}/${quote}` : symbol;
}

const pairNames = (symbols: readonly string[]) => symbols.map(pairName).join(',');

const OPTIONAL = '/spot/api/optional';

/** Where a change goes, and with what. */
function requestFor(change: Change, next: readonly Favourite[]): [path: string, body: object] {
  switch (change.kind) {
    case 'set': {
      const { symbol } = change;
      const group = next.find((one) => one.symbol === symbol)?.group ?? FIRST_GROUP;
      const body = { operationType: '1', symbol, colorType: String(group) };
      return [`${OPTIONAL}/update_symbolV2`, body];
    }
    case 'add': {
      const symbols = pairNames(change.symbols);
      const body = { operationType: '3', symbols, colorType: String(FIRST_GROUP) };
      return [`${OPTIONAL}/update_symbol`, body];
    }
    case 'remove':
      return [
        `${OPTIONAL}/update_symbol`,
        { operationType: '2', symbols: pairName(change.symbol) },
      ];
    case 'arrange': {
      const symbols = pairNames(next.map(({ symbol }) => symbol));
      return [`${OPTIONAL}/reset_optional_symbol`, { operationType: '3', symbols }];
    }
  }
}

export const spotServer = (session: RequestSession): FavouriteServer => ({
  async load() {
    const result = await post(`${OPTIONAL}/list_symbolV2`, { read: readFavourites, session });
    if (!responseIsSuccess(result)) return null;
    return (result.data?.symbols ?? [])
      .filter(({ symbol }) => symbol !== '')
      .map(({ symbol, colorType }) => ({
        market: 'spot',
        symbol: symbolOfSentName(symbol),
        group: colorType || FIRST_GROUP,
      }));
  },
  sendsWholeList: ({ kind }) => kind === 'arrange',
  async save(change, next) {
    const [path, body] = requestFor(change, next);
    return responseIsSuccess(await post(path, { body, read: anything, session }));
  },
});
